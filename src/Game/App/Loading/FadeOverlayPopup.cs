/*
 * Closes itself once it is open, no longer queued, and no state in exitWithStates is queued or
 * open.
 */
using Game.States;
using Game.UI.Popups;

namespace Game.App.Loading;

/// <summary>A dark sheet that goes when none of the states it accompanies is open or on its way.</summary>
public sealed class FadeOverlayPopup : Popup
{
    [Field] private StateIdentifier[] exitWithStates = [];
    [Field] private StateIdentifierListVariable openStates;

    public void CheckOpenStates()
    {
        if (StateIdentifier.IsOpen && !StateIdentifier.IsQueued && !Array.Exists(exitWithStates, static state => state.IsQueued || state.IsOpen)) ClosePopup();
    }

    public override void ShowPopup()
    {
        base.ShowPopup();
        // The states may have gone before the sheet was shown, and then no later change would
        // close it.
        CheckOpenStates();
    }

    protected override void Initialize()
    {
        base.Initialize();
        openStates.OnValueChanged += OnOpenStatesChanged;
    }

    protected override void Teardown()
    {
        openStates.OnValueChanged -= OnOpenStatesChanged;
        base.Teardown();
    }

    /// <summary>
    /// The list isn't read; its change is only the signal to ask the states again.
    /// </summary>
    private void OnOpenStatesChanged(List<StateIdentifier> states) => CheckOpenStates();
}
