using Engine.Content;
using Game.Matches;
using Game.Matches.Rules.Rewards;
using Game.Physics;
using Game.Shot;
using Game.Variables;
using Xunit;
using static Game.Matches.Rules.Rewards.RewardProbabilityHelper;
using static Game.Tests.Matches.PlayedMatch;

namespace Game.Tests.Matches.Rules;

public class PocketRewardTests
{
    private static PocketRewardsRuleOn Rule => (PocketRewardsRuleOn)PlayedMatch.Match.Ruleset.PocketRewardsRule;
    private static VisualPocket TargetPocket => GameplayService.Instance.TargetPocket.SelectedPocket;
    private static int TurnsLeft => PlayedMatch.Match.Ruleset.TurnRule.RemainingTurns;

    [Fact]
    public void APotInTheRightPocketWinsWhatLiesThere()
    {
        using PlayedMatch match = OnUnlockedLevel();
        Rule.DebugSelectAward(PocketRewardsRuleOn.EXTRA_SHOT_AWARD_ID);
        match.Pot(Ball("Ball1"), TargetPocket);
        Assert.Equal((10, 1), (TurnsLeft, Shared.ExtraShots.Value));

        Rule.DebugSelectAward(PocketRewardsRuleOn.AIM_BOOST_AWARD_ID);
        match.Pot(Ball("Ball2"), TargetPocket);
        Assert.True(ShotVariables.Instance.CurrentAimBoost.Value > 0);
        Assert.Equal((9, 1), (TurnsLeft, Shared.ExtraShots.Value)); // the extra shot comes once

        Rule.DebugSelectAward(PocketRewardsRuleOn.MOVE_CUE_BALL_AWARD_ID);
        match.Pot(Ball("Ball3"), TargetPocket);
        Assert.True(Shared.IsMoveCueBallActive.Value);
        Assert.Equal(0, ShotVariables.Instance.CurrentAimBoost.Value);
        match.Shoot(new(-100, 0), 0.1f);
        Assert.False(Shared.IsMoveCueBallActive.Value);
        Assert.Empty(match.Game.Errors);
    }

    [Fact]
    public void WonWithTheLastTurnItWaitsForAnother()
    {
        using PlayedMatch match = OnUnlockedLevel(turns: 1);
        long owned = Player.Wallet.Reposition.Value;
        Rule.DebugSelectAward(PocketRewardsRuleOn.MOVE_CUE_BALL_AWARD_ID);
        match.Pot(Ball("Ball1"), TargetPocket);
        Assert.Equal((MatchState.LossOutOfTurns, false), (State, Shared.IsMoveCueBallActive.Value));
        Shared.ExtraShots.Value++;
        Shared.CurrentMatchState.Value = MatchState.Ongoing;
        Assert.Equal((true, owned), (Shared.IsMoveCueBallActive.Value, Player.Wallet.Reposition.Value));
    }

    [Fact]
    public void WhereTurnsNeverRunOutTheCueBallIsWonAllTheSame()
    {
        using PlayedMatch match = OnUnlockedLevel(turns: 0);
        Rule.DebugSelectAward(PocketRewardsRuleOn.MOVE_CUE_BALL_AWARD_ID);
        match.Pot(Ball("Ball1"), TargetPocket);
        Assert.True(Shared.IsMoveCueBallActive.Value);
    }

    [Fact]
    public void WonCoinsAreCountedOnce()
    {
        using PlayedMatch match = OnUnlockedLevel();
        long before = Shared.Coins.Value, won = Shared.CurrentLevel.Value.CoinEntryCost() / 20;
        Assert.NotEqual(0, won);
        Rule.DebugSelectAward(PocketRewardsRuleOn.COINS_5_AWARD_ID);
        match.Game.Play(0.6);
        match.Game.TakePicture("pocket-reward");
        match.Pot(Ball("Ball1"), TargetPocket);
        match.Game.TakePicture("pocket-reward-won");
        match.Pot(Ball("Ball2"), TargetPocket);
        Assert.Equal(before + won, Shared.Coins.Value);
        match.Undo();
        Assert.Equal(before + won, Shared.Coins.Value);
        match.Undo();
        Assert.Equal(before, Shared.Coins.Value);
        match.Pot(Ball("Ball1"), TargetPocket);
        Assert.Equal(before, Shared.Coins.Value);
    }

    [Fact]
    public void ItIsLostWithAnotherPocketOrWithTheTurn()
    {
        using PlayedMatch match = OnUnlockedLevel();
        Rule.DebugSelectAward(PocketRewardsRuleOn.EXTRA_SHOT_AWARD_ID);
        VisualPocket rewarded = TargetPocket;
        match.Pot(Ball("Ball1"), Array.Find(Shared.CurrentPockets.Values, pocket => pocket != rewarded));
        match.Pot(Ball("Ball2"), rewarded);
        Assert.Equal((8, 0), (TurnsLeft, Shared.ExtraShots.Value));

        Rule.DebugSelectAward(PocketRewardsRuleOn.EXTRA_SHOT_AWARD_ID);
        match.Undo();
        match.Pot(Ball("Ball2"), rewarded);
        Assert.Equal((8, 0), (TurnsLeft, Shared.ExtraShots.Value));
        Assert.Empty(match.Game.Errors);
    }

    /// <summary>Shares add up to 1, and a reward without weight is never drawn.</summary>
    [Theory]
    [InlineData(0, "a a b c")]
    [InlineData(10, "a b b b")]
    public void TheDrawFollowsTheWeights(int fails, string drawn)
    {
        RewardWeight[] weights = [new("never", 0, 0), new("a", 0.4f, 0), new("b", 0.3f, 0.3f), new("c", 0.3f, 0)];
        RewardChanceEntry[] chances = ProcessRewardProbabilities(weights, fails);
        Assert.Equal(1, chances[^1].MaximumChance, 5);
        Assert.Equal(drawn, string.Join(' ', new[] { 0, 0.3f, 0.6f, 0.9f }.Select(value => Draw(chances, value))));
    }

    /// <summary>Rewards only come by the test's own hand.</summary>
    private static PlayedMatch OnUnlockedLevel(int turns = 10)
    {
        PlayedMatch match = new("LongWayHome", ("configuration/Production/table_pocketRewards.json", """
            [{ "key": "default", "enabled": true, "matchMaxAppearanceLimit": 0, "turnLimitMin": 0, "fixedChanceRate": 0, "variableChanceRate": 0 }]
            """));
        Library.Get<IntVariable>("MaximumUnlockedLevel").Value = 6; // level 7 is the first with rewards
        Shared.CurrentLevel.Value.TurnConstraints = turns;
        match.Start("LongWayHome");
        return match;
    }
}
