/*
 * Picks the ball counter from the level's rules, with exactly one of the three active: a sequence
 * rule wins whatever the target rule says, then a target rule, and the generic counter takes the
 * rest.
 */
using Game.Levels;

namespace Game.Matches.Rules.Presentation;

public sealed class HUDRuleGeneric : HUDRule
{
    public override bool IsActive(RulesetIndexer level) =>
        !RulesDatabase.IsTargetRuleOn(level.TargetBallsRule) && !RulesDatabase.IsSequenceRuleOn(level.SequenceRule);
}

public sealed class HUDRuleTarget : HUDRule
{
    public override bool IsActive(RulesetIndexer level) =>
        RulesDatabase.IsTargetRuleOn(level.TargetBallsRule) && !RulesDatabase.IsSequenceRuleOn(level.SequenceRule);
}

public sealed class HUDRuleSequence : HUDRule
{
    public override bool IsActive(RulesetIndexer level) => RulesDatabase.IsSequenceRuleOn(level.SequenceRule);
}
