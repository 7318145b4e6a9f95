namespace Game.Matches.Rules;

/// <summary>Runs commands between turns that something in the match has armed.</summary>
public abstract class TurnConditionalCommandRuleBase : RuleBase
{
    public virtual void OnMatchStart() { }
    /// <summary>A turn is being prepared; balls and targets are still those of the last one.</summary>
    public virtual void OnTurnStart() { }
    /// <summary>All balls have come to rest.</summary>
    public virtual void OnTurnEnd() { }
    /// <summary>The turn is prepared: what was to run at its start is done.</summary>
    public virtual void ResetCommands() { }
}
