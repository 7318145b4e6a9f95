namespace Game.Matches.Rules.Progress;

public sealed class AccuracyRuleDefault : AccuracyRule;
