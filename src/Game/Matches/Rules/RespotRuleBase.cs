using Game.Physics;

namespace Game.Matches.Rules;

/// <summary>Takes back balls that should not have been potted.</summary>
public abstract class RespotRuleBase : RuleBase
{
    /// <summary>Asked as the ball drops. A ball that comes back never counts as potted.</summary>
    public virtual bool ShouldRespotBall(Ball ball) => false;
    /// <summary>Puts the ball back, after the shot.</summary>
    public virtual void RespotBall(Ball ball, Table table) { }
}
