using Game.Physics;

namespace Game.Matches.Rules.Targets;

/// <summary>Every ball counts, unless an order leaves some out.</summary>
public sealed class TargetBallsAllRule : TargetBallsRule
{
    /// <summary>The line for levels whose balls have an order.</summary>
    [Field] private string sequenceDescription = "";

    public override string Description
    {
        get
        {
            Ruleset ruleset = Shared.CurrentRuleset.Value;
            bool hasOrder = ruleset != null && RulesDatabase.IsSequenceRuleOn(ruleset.RulesIndex.SequenceRule);
            return Describe(hasOrder ? sequenceDescription : DescriptionKey);
        }
    }

    public override bool IsBallTarget(Ball ball) => true;
}
