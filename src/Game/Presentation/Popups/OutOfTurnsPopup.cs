/*
 * Sells extra shots when the turns are used up, and leads on to giving up. Closing takes two
 * steps: ClosePopup sets the animator's Close flag, and CloseAnimationEnd drops the highlight,
 * shows what follows and does the base close. Leave only sets a flag before closing, so that
 * GiveUp runs once the clip has ended.
 */
using Engine.Animation;
using Engine.Interface;
using Game.Economy.Lives;
using Game.Localization;
using Game.Matches;
using Game.Presentation.Helpers;
using Game.Progression.Crowns;
using Game.Promotions;
using Game.States;
using Game.Variables;

namespace Game.Presentation.Popups;

/// <summary>No turn is left: the player buys more, takes the last shot back, or leaves.</summary>
public sealed class OutOfTurnsPopup : ExtraShotsPopup
{
    [Field] private Label getTurnsLabel;
    [Field] private Label amountLabel;
    [Field] private Label turnsTransactionCostLabel;
    [Field] private Animator animator;
    [Field] private ButtonVariable redoTurnButton;
    [Field] private LeaveConfirmationPopup leaveConfirmationPopup;

    private bool showLeaveConfirmationPopup;

    public override void ShowPopup()
    {
        ShowPopup(onShown: () =>
        {
            LiftStats();
            LiftUndoTo(SafeArea);
        });
        amountLabel.Text = $"+{AmountToGive}";
        ShowPrice();
        StateIdentifier.Subscribe(this, StateEventType.OnEnterForeground, ShowPrice); // an offer above it may have sold the shots
        LocalizationKeys.OUT_OF_TURNS_EXTRA.Setup(getTurnsLabel, () => AmountToGive);
        PromoEventLayer.Instance.OnOutOfShots();
    }

    public override void ClosePopup()
    {
        DisablePopup();
        // Null takes the undo button out of the safe area, where showing the popup had put it.
        LiftUndoTo(null);
        animator.SetBool("Close", true);
    }

    public void OnButtonClicked() => BuyShots();

    public void Leave()
    {
        showLeaveConfirmationPopup = true;
        ClosePopup();
    }

    /// <summary>Called by the end of its closing clip.</summary>
    public void CloseAnimationEnd()
    {
        DropStats();
        // Without the flag, as after a purchase, the popup just closes.
        if (showLeaveConfirmationPopup) GiveUp();
        base.ClosePopup();
    }

    private void ShowPrice() => turnsTransactionCostLabel.Text = OwnsShots ? LocalizationKeys.CONSUMABLES_FREE.Localize() : PriceText;

    private void GiveUp()
    {
        // A crown or a life at stake calls for the confirmation, which ShowBuyMoreShots switches
        // to offering shots. With infinite lives and no crown, the match goes straight to
        // LossPopup and the lose popup.
        if (CrownsService.Instance.IsCurrentMatchCrownWorth || !LivesService.Instance.HasInfiniteLivesModifier)
        {
            Match.Show(leaveConfirmationPopup, static confirmation => confirmation.ShowBuyMoreShots());
            return;
        }
        Shared.CurrentMatchState.Value = MatchState.LossPopup;
        Match.Show(LosePopup);
    }

    private void LiftUndoTo(Transform place)
    {
        // The variable may hold no button, and then there is nothing to lift.
        if (redoTurnButton.Value != null) redoTurnButton.Value.GetComponent<RedoTurnButton>().HighlightParent = place;
    }
}
