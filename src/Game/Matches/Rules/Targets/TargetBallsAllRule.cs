using Game.Physics;

namespace Game.Matches.Rules.Targets;

/// <summary>Every ball counts.</summary>
public sealed class TargetBallsAllRule : TargetBallsRule
{
    public override bool IsBallTarget(Ball ball) => true;
}
