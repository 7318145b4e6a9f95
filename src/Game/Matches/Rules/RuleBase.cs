using Game.Levels;
using Game.Localization;

namespace Game.Matches.Rules;

/// <summary>
/// One rule of the game. Many matches share a rule: what it remembers of one, it forgets when the next starts.
/// Rules never call each other; they meet in the <see cref="MatchVariables"/>.
/// </summary>
public abstract class RuleBase : DataAsset
{
    /// <summary>The key of its line's text.</summary>
    [Field] private string description = "";
    [Field(Optional = true)] private RuleNode ruleNodeTemplate;

    /// <summary>The rule's line in the list of a level's rules; empty for one that needs no words.</summary>
    public virtual string Description => description == "" ? "" : LocalizationService.GetLocalizedText(description);
    /// <summary>Its line on a level's card, if it has one.</summary>
    public RuleNode RuleNodeTemplate => ruleNodeTemplate;

    protected string DescriptionKey => description;

    protected static MatchVariables Shared => MatchVariables.Instance;

    /// <summary>Whether the rule applies to a level. Families that a level picks by id don't ask.</summary>
    public virtual bool IsActive(RulesetIndexer level) => true;

    /// <summary>The match has stopped running, however it ended.</summary>
    public virtual void OnMatchEnd() { }
}
