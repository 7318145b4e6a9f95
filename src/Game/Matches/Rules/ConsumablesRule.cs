namespace Game.Matches.Rules;

/// <summary>Keeps what the helpers of a match cost, and whether they may be used.</summary>
public abstract class ConsumablesRule : RuleBase
{
    /// <summary>A match starts.</summary>
    public virtual void Setup() { }
}
