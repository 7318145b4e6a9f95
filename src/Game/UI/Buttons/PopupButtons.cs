/*
 * Adds three actions to ButtonBase: closing a popup, exiting a state and opening a popup. Each
 * override of OnButtonClicked calls the base first, which triggers the click sound, and then acts.
 */
using Game.States;
using Game.UI.Popups;

namespace Game.UI.Buttons;

/// <summary>Closes the popup it stands in.</summary>
public sealed class CloseParentPopupOnClickButton : ButtonBase
{
    [Field(Optional = true)] private Popup popup;

    protected override void Initialize()
    {
        base.Initialize();
        // A popup set in the field wins; otherwise the one among the parents is looked up once and
        // kept for later clicks.
        if (popup == null) popup = GetComponentInParent<Popup>(true);
    }

    protected override void OnButtonClicked()
    {
        base.OnButtonClicked();
        popup.ClosePopup();
    }
}

/// <summary>Leaves a state.</summary>
public sealed class CloseStateIdentifierButton : ButtonBase
{
    [Field] private StateIdentifier stateIdentifier;

    protected override void OnButtonClicked()
    {
        base.OnButtonClicked();
        stateIdentifier.Exit();
    }
}

/// <summary>Opens a popup.</summary>
public sealed class OpenPopupOnClickButton : ButtonBase
{
    [Field] private Popup targetPopup;

    protected override void OnButtonClicked()
    {
        base.OnButtonClicked();
        Popup.Open(targetPopup);
    }
}
