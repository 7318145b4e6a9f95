/*
 * Limits a match to the level's turns plus extra ones, and pays for the turns left at a win.
 * PrepareTurns must run first, since the base class begins to follow the match state there and
 * calls FinishMatch when the goal is reached. FinishMatch wins at once without turns left, else it
 * runs ShowTurnsLeft on the match. That routine and ScoreTurnsLeft share the tally, which records
 * how many turns are scored already.
 */
using System.Collections;

namespace Game.Matches.Rules.Turns;

/// <summary>The level allows so many turns. Those left at the end become score.</summary>
public class TotalTurnsFixedRule : TotalTurnsRule
{
    [Field] private ScoringSystem scoringSystem;

    private TurnsLeftAnimationData tally;

    public override bool HasUnlimitedTurns => false;

    /// <summary>
    /// The 1 keeps the turn being played in the count: with 10 turns and no extras, turn 1 gives
    /// 10, turn 10 gives 1 and turn 11 gives 0, which is a loss in StartTurn.
    /// </summary>
    public override int RemainingTurns =>
        Shared.CurrentLevel.Value.TurnConstraints + Shared.ExtraShots.Value + Shared.DifficultySegmentationShots.Value - Shared.CurrentTurn.Value + 1;

    public override int ScoreOfTurnsLeft => TurnsLeftAtWin * scoringSystem.ScoreOfTurnLeft;

    /// <summary>With the one that a reward may still bring.</summary>
    private int TurnsLeftAtWin => RemainingTurns + (Shared.PocketRewardGivingExtraShot.Value ? 1 : 0);

    public override void PrepareTurns()
    {
        base.PrepareTurns();
        tally = null;
        Shared.ExtraShots.ResetVariable();
        Shared.VisualShotsModifier.ResetVariable();
        Shared.TurnsAvailable.Value = Shared.CurrentLevel.Value.TurnConstraints;
    }

    public override void StartTurn()
    {
        if (Shared.CurrentMatchState.Value == MatchState.Ongoing && RemainingTurns <= 0) Shared.CurrentMatchState.Value = MatchState.LossOutOfTurns;
        else base.StartTurn();
    }

    public override void ScoreTurnsLeft()
    {
        // Scoring goes on from tally.Scored, so turns already marked as scored aren't paid twice.
        tally ??= new(TurnsLeftAtWin, null);
        for (; tally.Scored < tally.TurnsLeft; tally.Scored++) scoringSystem.OnMatchEndSingleTurnScore();
    }

    protected override void FinishMatch()
    {
        if (RemainingTurns > 0) GameplayService.Instance.CurrentMatch.StartRoutine(ShowTurnsLeft());
        else Win();
    }

    /// <summary>Goes on at once unless a reward still adds a turn, the screen counts the turns, or the star meter fills.</summary>
    private IEnumerator ShowTurnsLeft()
    {
        while (Shared.PocketRewardGivingExtraShot.Value) yield return null;

        bool isCounted = false;
        // RemainingTurns is read only after the wait above, so that a turn added meanwhile is
        // counted.
        Shared.TurnsLeftAnimation.Value = tally = new(RemainingTurns, () => isCounted = true);
        while (tally.IsTaken && !isCounted) yield return null;
        // Pays what the tally still lacks, which is everything if nothing has been scored by then.
        ScoreTurnsLeft();

        while (IsStarMeterFilling) yield return null;
        Win();
    }

    private static bool IsStarMeterFilling =>
        Shared.IsStarMeterAnimating.Value && Shared.StarMeter.Value != null && Shared.StarMeter.Value.SceneObject.IsActiveInHierarchy;

    private static void Win() => Shared.CurrentMatchState.Value = MatchState.Won;
}
