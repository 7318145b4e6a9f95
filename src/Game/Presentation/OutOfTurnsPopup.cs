/*
 * Gives three ways on after a lost match: replay, leave, or spend an owned turn. LeaveIfLost runs
 * when the popup has closed, and uses isLeaving and the match state to tell whether it must still
 * load the map.
 */
using Game.Economy;
using Game.Matches;
using Game.UI.Popups;
using Game.Variables.Commands;

namespace Game.Presentation;

/// <summary>Offers another try when no turn is left, and one more turn to players who own one. Who closes it leaves the table.</summary>
public sealed class OutOfTurnsPopup : Popup
{
    [Field] private WalletProductVariable turnsInventory;
    [Field] private SceneObject turnsButton;
    [Field] private ExtraShotsEventDelegate extraShotsEventDelegate;
    [Field] private Command replayCommand;
    [Field] private Command loadSagamapCommand;

    private bool isLeaving;

    public override void ShowPopup()
    {
        turnsButton.SetActive(turnsInventory.Value > 0);
        OnPopupClosedEvent += LeaveIfLost;
        base.ShowPopup();
    }

    public void OnClickReplay() => Leave(replayCommand);
    public void OnClickLeave() => Leave(loadSagamapCommand);

    public void OnClickExtraTurn()
    {
        // A failed debit gives nothing and keeps the offer open.
        if (!turnsInventory.Debit(1)) return;
        MatchVariables.Instance.ExtraShots.Value++;
        extraShotsEventDelegate.ExtraShotsPurchasedOnOutOfTurns();
        // Closing comes last, because LeaveIfLost loads the map if the state is still
        // LossOutOfTurns by then.
        ClosePopup();
    }

    private void Leave(Command way)
    {
        // Set before the popup goes, so that its closing cannot run the map command on top of the
        // chosen one.
        isLeaving = true;
        DisablePopup();
        way.Execute();
    }

    private void LeaveIfLost()
    {
        if (!isLeaving && MatchVariables.Instance.CurrentMatchState.Value == MatchState.LossOutOfTurns) loadSagamapCommand.Execute();
    }
}
