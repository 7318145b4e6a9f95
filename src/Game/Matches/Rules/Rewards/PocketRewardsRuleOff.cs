namespace Game.Matches.Rules.Rewards;

public sealed class PocketRewardsRuleOff : PocketRewardsRule
{
    public override bool IsActive(RulesetIndexer level) => false;
}
