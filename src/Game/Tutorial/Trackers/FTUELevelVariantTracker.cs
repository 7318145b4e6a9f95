/*
 * Decides when a tutorial about a rule may show: gameplay must be open and the current ruleset
 * must have that rule on. The base class makes the check and asks IsOn, in which each derived
 * tracker hands its own field of the rules index to RulesDatabase.
 */
using Game.Levels;
using Game.Matches;
using Game.Matches.Rules;
using Game.States;

namespace Game.Tutorial.Trackers;

/// <summary>Explains a rule in the first level that has it.</summary>
public abstract class FTUELevelVariantTracker : FTUEPopupTracker
{
    protected abstract bool IsOn(RulesetIndexer rules);

    /// <summary>
    /// The open state is tested first, so this check reads the current ruleset only during
    /// gameplay.
    /// </summary>
    protected sealed override bool ShouldShowFTUE() => StateIdentifiers.GameplayState.IsOpen && IsOn(MatchVariables.Instance.CurrentRuleset.Value.RulesIndex);
}

public sealed class FTUETargetVariantTracker : FTUELevelVariantTracker
{
    protected override bool IsOn(RulesetIndexer rules) => RulesDatabase.IsTargetRuleOn(rules.TargetBallsRule);
}

public sealed class FTUESequenceVariantTracker : FTUELevelVariantTracker
{
    protected override bool IsOn(RulesetIndexer rules) => RulesDatabase.IsSequenceRuleOn(rules.SequenceRule);
}

public sealed class FTUEPocketVariantTracker : FTUELevelVariantTracker
{
    protected override bool IsOn(RulesetIndexer rules) => RulesDatabase.IsPocketRuleOn(rules.PocketRule);
}

public sealed class FTUESpawnVariantTracker : FTUELevelVariantTracker
{
    protected override bool IsOn(RulesetIndexer rules) => RulesDatabase.IsSpawnRuleOn(rules.SpawnerRule);
}
