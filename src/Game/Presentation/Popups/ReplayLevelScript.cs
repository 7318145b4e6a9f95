using Game.Core;
using Game.Economy;
using Game.Economy.Lives;
using Game.Matches;
using Game.UI.Popups;
using Game.Variables;
using Game.Variables.Commands;

namespace Game.Presentation.Popups;

/// <summary>What a button does that plays the level again: it takes a life to do so.</summary>
public sealed class ReplayLevelScript : Behaviour
{
    /// <summary>The popup that the button stands in.</summary>
    [Field] private Popup parentPopup;
    [Field] private Command replayCommand;
    /// <summary>Asks first, where a running match would be given up.</summary>
    [Field(Optional = true)] private LeaveConfirmationPopup leaveConfirmationPopupTemplate;

    public void OnPress()
    {
        if (DevelopmentSettings.FreeLevelEntry) ReplayLevel();
        else if (!LivesService.Instance.CanSpendLife) LivesService.Instance.OpenOutOfLivesPopup(TransactionsContextKeys.LOSE_MATCH);
        else if (leaveConfirmationPopupTemplate != null) ShowLeaveConfirmationPopup();
        else ReplayLevel();
    }

    public void ReplayLevel()
    {
        if (parentPopup != null) parentPopup.ClosePopup();
        replayCommand.Execute();
    }

    private void ShowLeaveConfirmationPopup()
    {
        BoolVariable isReplay = MatchVariables.Instance.IsReplay;
        isReplay.Value = true;
        Popup.Open(leaveConfirmationPopupTemplate, confirmation => confirmation.LeaveAction = () =>
        {
            confirmation.ClosePopup();
            ReplayLevel();
        }).AtEnd(() => isReplay.Value = false);
    }
}
