/*
 * Rewards potting a valid target that the cue ball did not touch in this turn. Contacts fill a set
 * that OnPrepareTurn empties, and each pot is checked against it.
 */
using Game.Physics;

namespace Game.Matches.Rules.Scores;

/// <summary>Points for a pot by way of another ball.</summary>
public sealed class ScoreRuleComboShot : ScoreShotRule
{
    private readonly HashSet<Ball> ballsHitByCueBall = [];

    public override void OnPrepareTurn() => ballsHitByCueBall.Clear();

    public override void OnBallBallCollision(BallBallCollision collision)
    {
        if (collision.BallA.Type == BallType.Cue) ballsHitByCueBall.Add(collision.BallB);
        else if (collision.BallB.Type == BallType.Cue) ballsHitByCueBall.Add(collision.BallA);
    }

    public override void OnBallPocket(BallPocketCollision collision, ShotResults results, float timeStamp)
    {
        BallPotResult result = GetResultForCollision(collision);
        // Written for every pot, also when false. A ball that the cue ball hit before another ball
        // knocked it in is in the set, so it is no combination.
        result.IsCombination = IsValidShot(collision.Ball) && !ballsHitByCueBall.Contains(collision.Ball);
        if (!result.IsCombination) return;
        ScoringSystem.OnCombinationShot();
        AddSpecialShotAnimation(SpecialShotType.Combo, 0, timeStamp);
    }
}
