using Game.Physics;

namespace Game.Matches.Rules;

/// <summary>Shows at a pocket that a ball went in.</summary>
public abstract class VisualPottedBallRule : RuleBase
{
    /// <summary>A ball was potted and stays potted.</summary>
    public virtual void OnBallPocket(BallPocketCollision collision) { }
}
