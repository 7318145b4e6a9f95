using System.Collections;
using Game.Core;

namespace Game.Matches.Rules.Turns;

/// <summary>The level allows so many turns. Those left at the end become score.</summary>
public class TotalTurnsFixedRule : TotalTurnsRule
{
    [Field] private ScoringSystem scoringSystem;

    public override bool HasUnlimitedTurns => false;

    public override int RemainingTurns =>
        Shared.CurrentLevel.Value.TurnConstraints + Shared.ExtraShots.Value + Shared.DifficultySegmentationShots.Value - Shared.CurrentTurn.Value + 1;

    public override void PrepareTurns()
    {
        base.PrepareTurns();
        Shared.ExtraShots.ResetVariable();
        Shared.VisualShotsModifier.ResetVariable();
        Shared.TurnsAvailable.Value = Shared.CurrentLevel.Value.TurnConstraints;
    }

    public override void StartTurn()
    {
        if (Shared.CurrentMatchState.Value == MatchState.Ongoing && RemainingTurns <= 0) Shared.CurrentMatchState.Value = MatchState.LossOutOfTurns;
        else base.StartTurn();
    }

    protected override void FinishMatch()
    {
        if (RemainingTurns > 0) CoroutineSurrogate.StartCoroutine(ScoreTurnsLeft());
        else Win();
    }

    /// <summary>Goes on at once unless a reward still adds a turn, the screen counts the turns, or the star meter fills.</summary>
    private IEnumerator ScoreTurnsLeft()
    {
        while (Shared.PocketRewardGivingExtraShot.Value) yield return null;

        bool isCounted = false;
        TurnsLeftAnimationData request = new(RemainingTurns, () => isCounted = true);
        Shared.TurnsLeftAnimation.Value = request;
        if (request.IsTaken)
        {
            while (!isCounted) yield return null;
        }
        else
        {
            for (int turns = request.TurnsLeft; turns > 0; turns--) scoringSystem.OnMatchEndSingleTurnScore();
        }

        while (IsStarMeterFilling) yield return null;
        // The player may have left meanwhile.
        if (Shared.CurrentMatchState.Value == MatchState.PrepareWin) Win();
    }

    private static bool IsStarMeterFilling =>
        Shared.IsStarMeterAnimating.Value && Shared.StarMeter.Value != null && Shared.StarMeter.Value.SceneObject.IsActiveInHierarchy;

    private static void Win() => Shared.CurrentMatchState.Value = MatchState.Won;
}
