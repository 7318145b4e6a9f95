using Game.Physics;

namespace Game.Matches.Rules;

/// <summary>Says what else follows from a potted ball, above all from the cue ball.</summary>
public abstract class BallPottedRule : RuleBase
{
    public virtual void OnMatchStart() { }
    /// <summary>A ball dropped. The balls still move: only remember it here.</summary>
    public virtual void OnBallPotted(Ball ball) { }
    /// <summary>All balls have come to rest.</summary>
    public virtual void EndTurn() { }
}
