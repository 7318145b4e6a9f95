/*
 * Offers replaying and leaving from a running match, and closes in two steps: ClosePopup starts
 * the leaving animation, and OnCloseAnimation does the base close at its end. Each button first
 * asks IsFree, then whether the match began with infinite lives, and passes the rest to
 * ReplayLevelScript or to another popup.
 */
using Engine.Animation;
using Game.Core;
using Game.Matches;
using Game.Progression.Crowns;
using Game.UI.Popups;
using Game.Variables.Commands;

namespace Game.Presentation.Popups;

/// <summary>The menu of a match. Starting over and leaving are free before the first shot; after it they ask first.</summary>
public sealed class InGameMenuPopup : Popup
{
    [Field] private Animator panelAnimator;
    [Field] private ReplayLevelScript replayLevelScript;
    [Field] private LeaveConfirmationPopup leaveConfirmationPopup;
    [Field] private MatchResultPopup looseMatchPopup;
    [Field] private Command loadSagamapCommand;

    private static Match Match => GameplayService.Instance.CurrentMatch;
    private static bool IsFree => !Match.PlayedFirstShot || DevelopmentSettings.FreeLevelEntry;

    public override void ShowPopup()
    {
        ShowPopup(null, duration: 0);
        panelAnimator.SetTrigger("Enter");
    }

    public override void ClosePopup()
    {
        DisablePopup();
        panelAnimator.SetTrigger("Leave");
    }

    /// <summary>Called by the end of the panel's leaving.</summary>
    public void OnCloseAnimation() => base.ClosePopup();

    public void OnClickReplay()
    {
        ClosePopup();
        // A match begun with infinite lives skips OnPress, and with it the check for a life and
        // the question.
        if (IsFree || Match.StartedGameWithInfiniteLivesModifier) replayLevelScript.ReplayLevel();
        else replayLevelScript.OnPress();
    }

    public void OnClickLeave()
    {
        if (IsFree)
        {
            DisablePopup();
            loadSagamapCommand.Execute();
            return;
        }

        ClosePopup();
        // Begun with infinite lives and worth no crown, the match is set to Quit here and its
        // result shown at once. Otherwise the state stays as it is, because LeaveConfirmationPopup
        // sets it only when the player confirms.
        bool isAnythingAtStake = !Match.StartedGameWithInfiniteLivesModifier || CrownsService.Instance.IsCurrentMatchCrownWorth;
        if (!isAnythingAtStake) MatchVariables.Instance.CurrentMatchState.Value = MatchState.Quit;
        Match.Show<Popup>(isAnythingAtStake ? leaveConfirmationPopup : looseMatchPopup);
    }
}
