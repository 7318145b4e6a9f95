using Game.Physics;

namespace Game.Matches.Rules;

/// <summary>Says which pockets count.</summary>
public abstract class PocketRuleBase : RuleBase
{
    /// <summary>A ball was potted and stays potted.</summary>
    public virtual void OnBallPotted(Ball ball) { }
    /// <summary>A turn is being prepared, and the targets are known.</summary>
    public virtual void OnMatchPrepareNewTurn() { }
    /// <summary>An earlier turn was restored.</summary>
    public virtual void PrepareTurns() { }
    public virtual bool IsTargetPocket(Pocket pocket) => true;
}
