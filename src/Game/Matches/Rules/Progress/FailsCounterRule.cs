namespace Game.Matches.Rules.Progress;

public sealed class FailsCounterRule : RuleBase, IFailsCounterRule
{
    public void OnMatchStart() { }
    public void OnPrepareTurn() { }
}
