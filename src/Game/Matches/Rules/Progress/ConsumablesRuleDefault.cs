namespace Game.Matches.Rules.Progress;

public sealed class ConsumablesRuleDefault : ConsumablesRule;
