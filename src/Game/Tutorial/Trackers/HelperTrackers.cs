/*
 * Runs the tutorials that give the player a helper and press its button, or only point it out.
 * FreeHelper joins the wallet product, the button and the record of the gift. The trackers that
 * hold one ask it in ShouldShowFTUE whether the helper can be tried, call Credit at an early step
 * and Press later, at a step or on completion.
 */
using Game.App;
using Game.Configuration.Tables;
using Game.Economy;
using Game.Matches;
using Game.Players;
using Game.Shot;
using Game.Variables;

namespace Game.Tutorial.Trackers;

/// <summary>The helper that a tutorial lets the player try for nothing.</summary>
[Fields]
public sealed class FreeHelper
{
    [Field] private WalletProductVariable product;
    [Field] private ButtonVariable buttonVariable;
    [Field] private BoolVariable hasCredited;

    /// <summary>False if the gift went in a lesson that was cut short, and the player owns no other: a lesson sells nothing.</summary>
    public bool IsAffordable => !hasCredited.Value || product.Value > 0;

    public bool CanBeTried => HasButton && IsAffordable;

    /// <summary>
    /// The variable may be empty or hold a button that is switched off; Press then does nothing.
    /// </summary>
    private bool HasButton => buttonVariable.Value != null && buttonVariable.Value.IsActiveAndEnabled;

    /// <summary>Gives one, once in a player's life.</summary>
    public void Credit(PlayerData playerData)
    {
        // The flag is set only after the wallet has accepted the gift, so a refused credit can be
        // tried again, while an accepted one makes later calls return here.
        if (hasCredited.Value || !product.Credit(1, TransactionsContextKeys.TUTORIAL)) return;
        hasCredited.Value = true;
        playerData.Save();
    }

    public void Press()
    {
        if (HasButton) buttonVariable.Value.OnClick.Invoke();
    }
}

public sealed class FTUEAimBoostTracker : FTUELevelTracker
{
    [Field] private FreeHelper aimBoost;

    public override void OnStep(int stepNumber)
    {
        if (stepNumber == 0) aimBoost.Credit(PlayerData);
        else if (stepNumber == 1) aimBoost.Press();
    }

    protected override bool ShouldShowFTUE() => base.ShouldShowFTUE() && IsTurnWaiting && aimBoost.CanBeTried;
}

public sealed class FTUERepositionTracker : FTUELevelTracker
{
    [Field] private FreeHelper reposition;
    [Field] private MoveCueBallSystemVariable moveCueBallSystem;

    public override void OnStep(int stepNumber)
    {
        switch (stepNumber)
        {
            case 1: reposition.Credit(PlayerData); break;
            case 2: reposition.Press(); break;
            // FTUERepositionPopup reports the drag as step StepCount and the release as StepCount
            // + 1. With three steps these are 3, which grabs the ball, and 4, which falls to the
            // default and releases it.
            case 3: moveCueBallSystem.Value?.OnCueBallGrab(); break;
            default: moveCueBallSystem.Value?.OnCueBallRelease(); break;
        }
    }

    protected override bool ShouldShowFTUE() => base.ShouldShowFTUE() && IsTurnWaiting && reposition.CanBeTried;
}

/// <summary>Takes back the first failed shot after the undo has come.</summary>
public sealed class FTUEForcedUndoTracker : FTUEPopupTracker
{
    [Field] private FreeHelper undo;
    [Field] private LevelUnlockablesEntityObserver unlockablesEntityObserver;

    private bool isShowing;

    public override void OnStep(int stepNumber)
    {
        if (stepNumber == 0) undo.Credit(PlayerData);
    }

    public override void MarkComplete()
    {
        // Only a completion during the showing presses the undo.
        if (isShowing) undo.Press();
        base.MarkComplete();
    }

    /// <summary>
    /// With LevelUnlock 5, a player whose highest unlocked level is 4 passes, as 4 + 1 &gt;= 5;
    /// without an entity the comparison with null is false. Unlike the other helpers, the undo is
    /// not asked for an active button here.
    /// </summary>
    protected override bool ShouldShowFTUE() =>
        PlayerData.MaximumUnlockedLevel.Value + 1 >= unlockablesEntityObserver.Entity?.LevelUnlock
        && undo.IsAffordable && IsTurnWaiting && MatchVariables.Instance.DidFailShot.Value && MatchVariables.Instance.CurrentTurn.Value > 1;

    protected override void ShowFTUE()
    {
        isShowing = true;
        Showing.AtEnd(() => isShowing = false);
        base.ShowFTUE();
    }
}

/// <summary>Only points the undo out, and only if the application's settings ask for that.</summary>
public sealed class FTUEUndoTracker : FTUELevelTracker
{
    [Field] private ApplicationSettings applicationSettings;

    protected override bool ShouldShowFTUE() =>
        applicationSettings.IsUndoFTUEActive && base.ShouldShowFTUE() && IsTurnWaiting && MatchVariables.Instance.CurrentTurn.Value > 1;
}
