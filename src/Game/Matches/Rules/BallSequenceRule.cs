using Game.Physics;

namespace Game.Matches.Rules;

/// <summary>Says in which order the balls have to be potted.</summary>
public abstract class BallSequenceRule : RuleBase
{
    /// <summary>A match starts.</summary>
    public virtual void SetupSequence(IReadOnlyList<Ball> balls) { }
    /// <summary>A ball was potted and stays potted.</summary>
    public virtual void OnBallPotted(Ball ball) { }
    /// <summary>A turn is being prepared, and the target rule has left the targets.</summary>
    public virtual void OnPrepareTurn() { }
    public virtual bool IsBallTarget(Ball ball) => true;
}
