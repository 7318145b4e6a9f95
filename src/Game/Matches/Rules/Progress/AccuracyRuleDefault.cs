using Game.Physics;
using Game.Variables;

namespace Game.Matches.Rules.Progress;

/// <summary>A shot hits that pots a target and leaves the cue ball on the table.</summary>
public sealed class AccuracyRuleDefault : AccuracyRule
{
    [Field] private IntVariable totalShots;
    [Field] private IntVariable totalBallsPottedForAccuracy;

    public override void HandleShotResults(ShotResults results)
    {
        totalShots.Value++;
        if (!Shared.DidFailShot.Value && !results.PocketCollisions.Any(pot => pot.Ball.Type == BallType.Cue)) totalBallsPottedForAccuracy.Value++;
    }
}
