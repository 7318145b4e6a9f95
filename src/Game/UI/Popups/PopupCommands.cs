/*
 * Opens and closes popups through a PopupVariable, by command or by event. Opening is left to the
 * variable's Show.
 */
using Game.Variables.Commands;

namespace Game.UI.Popups;

/// <summary>Opens a popup.</summary>
public sealed class OpenPopupCommand : Command
{
    [Field(Optional = true)] private PopupVariable popup;

    public PopupVariable Popup { set => popup = value; }

    public override string Description => $"Open Popup: {(popup == null ? "" : popup.Name)}";

    public override void Execute()
    {
        if (popup != null) popup.Show();
    }
}

/// <summary>Closes a popup when an event comes.</summary>
public sealed class ClosePopupOnEvent : Behaviour
{
    [Field] private ScriptableEvent scriptableEvent;
    [Field(Optional = true)] private PopupVariable popup;

    protected override void Initialize() => scriptableEvent.Subscribe(this, Close);

    private void Close()
    {
        // Reads the variable when the event comes, so it closes the popup held then, or does
        // nothing if there is none.
        if (popup.Value != null) popup.Value.ClosePopup();
    }
}
