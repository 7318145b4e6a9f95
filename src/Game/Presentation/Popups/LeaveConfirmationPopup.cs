using Engine.Interface;
using Game.Economy.Lives;
using Game.Localization;
using Game.Matches;
using Game.Progression.Crowns;
using Game.States;

namespace Game.Presentation.Popups;

/// <summary>Says what leaving or starting over costs, and asks whether the player means it.</summary>
public sealed class LeaveConfirmationPopup : ExtraShotsPopup
{
    [Field] private LocalizedText leaveButtonLabel;
    [Field] private Label levelNumberLabel;
    [Field] private Label priceLabel;
    /// <summary>What is shown only while playing on has to be paid.</summary>
    [Field] private SceneObject[] priceObjects = [];
    [Field] private SceneObject lifeIcon;
    [Field] private SceneObject crownIcon;
    [Field] private SceneObject separator;

    private bool offersShots;

    /// <summary>What the leave button does in place of leaving.</summary>
    public Action LeaveAction { get; set; }

    public override void ShowPopup()
    {
        lifeIcon.SetActive(!LivesService.Instance.HasInfiniteLivesModifier);
        crownIcon.SetActive(CrownsService.Instance.IsCurrentMatchCrownWorth);
        separator.SetActive(lifeIcon.IsActive && crownIcon.IsActive);
        levelNumberLabel.Text = LocalizationKeys.LEAVE_CONFIRMATION_LEVEL.FormatLocalized(Shared.CurrentLevel.Value.DisplayName);
        leaveButtonLabel.LocalizationKey = Shared.IsReplay.Value ? "ingame_menu_restart" : "leave_confirmation_leave";
        ShowPopup(onShown: () =>
        {
            if (offersShots) LiftStats();
        });
    }

    /// <summary>No turn is left, so playing on means buying some.</summary>
    public void ShowBuyMoreShots()
    {
        offersShots = true;
        priceLabel.Text = PriceText;
        foreach (SceneObject shown in priceObjects) shown.SetActive(!OwnsShots);
    }

    public override void ClosePopup()
    {
        base.ClosePopup();
        if (offersShots) DropStats();
    }

    public void OnKeepPlayingClicked()
    {
        if (Shared.IsOutOfTurns) BuyShots();
        else ClosePopup();
    }

    public void OnLeaveClicked()
    {
        if (LeaveAction != null)
        {
            LeaveAction();
            return;
        }
        Shared.CurrentMatchState.Value = Shared.IsOutOfTurns ? MatchState.LossPopup : MatchState.Quit;
        Match.Show(LosePopup);
        ClosePopup();
    }

    protected override void Initialize()
    {
        base.Initialize();
        // Without turns there is nothing to go back to.
        StateIdentifier.Subscribe(this, StateEventType.OnUserPressEscape, () =>
        {
            if (!Shared.IsOutOfTurns) ClosePopup();
        });
    }
}
