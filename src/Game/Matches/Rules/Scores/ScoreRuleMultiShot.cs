/*
 * Counts the valid targets of one shot in Shared.MultiShotCount and awards each from the second
 * on. The count goes back to zero at the start of a match, at each prepared turn and when the cue
 * ball is pocketed.
 */
using Game.Physics;

namespace Game.Matches.Rules.Scores;

/// <summary>Points for the second target of a shot and every further one.</summary>
public sealed class ScoreRuleMultiShot : ScoreShotRule
{
    public override void OnMatchStart() => ResetMultiShots();
    public override void OnPrepareTurn() => ResetMultiShots();

    public override void OnBallPocket(BallPocketCollision collision, ShotResults results, float timeStamp)
    {
        BallPotResult result = GetResultForCollision(collision);
        result.IsMultiShot = false;
        if (collision.Ball.Type == BallType.Cue) ResetMultiShots();
        if (!IsValidShot(collision.Ball)) return;
        // Three valid targets in one shot take the count to 1, 2 and 3: the first gives nothing,
        // the other two one award each.
        Shared.MultiShotCount.Value++;
        if (Shared.MultiShotCount.Value < 2) return;
        result.IsMultiShot = true;
        ScoringSystem.OnMultiShot();
        AddSpecialShotAnimation(SpecialShotType.Multi, 0, timeStamp, shownNumber: Shared.MultiShotCount.Value);
    }

    public void ResetMultiShots() => Shared.MultiShotCount.Value = 0;
}
