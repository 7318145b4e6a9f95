using Game.Physics;

namespace Game.Matches.Rules;

/// <summary>Puts rewards on pockets.</summary>
public abstract class PocketRewardsRule : RuleBase
{
    public virtual void OnMatchStart() { }
    /// <summary>A turn is being prepared, and all other rules are done with it.</summary>
    public virtual void OnTurnStart(int ballsLeft) { }
    /// <summary>A ball dropped, whether or not it comes back.</summary>
    public virtual void OnBallPocketed(Ball ball, Pocket pocket) { }
    /// <summary>All balls have come to rest.</summary>
    public virtual void OnTurnEnd() { }
}
