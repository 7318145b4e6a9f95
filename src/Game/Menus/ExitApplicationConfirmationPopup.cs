/*
 * Puts a question between the back key and leaving: the controller registers the popup's opening
 * as the exit behaviour of a state, and the popup's buttons either quit the game or just close the
 * popup.
 */
using Engine.Interface;
using Game.States;
using Game.UI.Popups;

namespace Game.Menus;

/// <summary>Asks whether to leave the game.</summary>
public sealed class ExitApplicationConfirmationPopup : Popup
{
    [Field] private Button leaveButton;
    [Field] private Button keepPlayingButton;

    protected override void Initialize()
    {
        base.Initialize();
        leaveButton.OnClick.Add(Application.Quit);
        keepPlayingButton.OnClick.Add(ClosePopup);
    }
}

/// <summary>Has the back key ask before it closes a screen.</summary>
public sealed class ExitApplicationConfirmationPopupController : Behaviour
{
    [Field] private StateIdentifier stateIdentifier;
    [Field] private Popup confirmationPopup;

    protected override void Initialize() => stateIdentifier.RegisterCustomExitBehaviour(confirmationPopup.Open);
    /// <summary>
    /// Delegates for the same method on the same popup are equal, so this one matches what
    /// Initialize registered.
    /// </summary>
    protected override void Teardown() => stateIdentifier.UnregisterCustomExitBehaviour(confirmationPopup.Open);
}
