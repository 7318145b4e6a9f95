using Game.Variables;

namespace Game.UI.Popups;

/// <summary>A popup by its template, for content that opens it with a command. Its value is the copy that was opened last.</summary>
public sealed class PopupVariable : Variable<Popup>
{
    private Popup popupInstance;

    public override Popup Value
    {
        get => popupInstance;
        set => base.Value = value;
    }

    public void Show()
    {
        Log.Warning($"Popup Variable is DEPRECIATED, please use the reference to the Popup and Popup.Open(popupPrefab) instead ({Name})");
        Popup.Open(InitialValue, copy => popupInstance = copy);
    }

    public void Close()
    {
        if (Popup.IsOpen(InitialValue)) InitialValue.StateIdentifier.Exit();
    }
}
