/*
 * Takes a ball as a target only if it has a BallTargetter whose IsTarget is set.
 */
using Game.Physics;

namespace Game.Matches.Rules.Targets;

/// <summary>Only the balls count that the level marks.</summary>
public sealed class TargetBallsByEditor : TargetBallsRule
{
    public override string Description => Describe(DescriptionKey);

    public override bool IsBallTarget(Ball ball)
    {
        BallTargetter targetter = ball.GetComponent<BallTargetter>();
        return targetter != null && targetter.IsTarget;
    }

    /// <summary>
    /// Adds to the total instead of setting it, so whatever it held before stays in.
    /// </summary>
    public override void SetupTargets(IReadOnlyList<Ball> balls) => Shared.MatchTotalTargetBalls.Value += balls.Count(IsBallTarget);
}
