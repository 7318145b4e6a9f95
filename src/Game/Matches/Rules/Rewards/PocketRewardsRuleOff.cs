/*
 * Stands in when no other pocket rewards rule applies: IsActive is false for every level, so
 * RulesDatabase can reach it only through the family's fallback id, and each match event does no
 * more than write a log line.
 */
using Game.Levels;
using Game.Physics;

namespace Game.Matches.Rules.Rewards;

/// <summary>No rewards. It leaves a trace in the log, for when somebody misses them.</summary>
public sealed class PocketRewardsRuleOff : PocketRewardsRule
{
    public override bool IsActive(RulesetIndexer level) => false;

    public override void OnMatchStart() => Log.Info("PocketRewardsRuleOff OnMatchStart");
    public override void OnTurnStart(int ballsLeft) => Log.Info("PocketRewardsRuleOff OnTurnStart");
    public override void OnBallPocketed(Ball ball, Pocket pocket) => Log.Info("PocketRewardsRuleOff OnBallPocketed");
    public override void OnTurnEnd() => Log.Info("PocketRewardsRuleOff OnTurnEnd");
    public override void OnMatchEnd() => Log.Info("PocketRewardsRuleOff OnMatchEnd");
}
