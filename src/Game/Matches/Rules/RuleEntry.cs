namespace Game.Matches.Rules;

/// <summary>A rule and the id that it is known by in its family.</summary>
[Fields]
public sealed class RuleEntry<TId> where TId : struct, Enum
{
    [Field] private RuleBase rule;
    [Field] private TId id;

    public RuleBase Rule => rule;
    public TId Id => id;
}
