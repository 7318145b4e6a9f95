using Engine.Interface;

namespace Game.Matches.Rules;

/// <summary>The line of a rule on a level's card.</summary>
public class RuleNode : Behaviour
{
    [Field] private Label label;
    [Field] private byte orderIndex;

    /// <summary>The line's place on the card. No two lines have the same.</summary>
    public byte OrderIndex => orderIndex;

    protected Label Label => label;
}
