/*
 * Checks the rewards that lie in the target pocket: how they are won, how long they last, and how
 * undo, lost turns and leaving the match affect them. OnUnlockedLevel starts a match in which
 * rewards come by chance in each turn or not at all; in the second case a test places one itself
 * with DebugSelectAward before the pot. Results are read from static state such as Shared,
 * ShotVariables and the match's ruleset, so the order of pots, undos and reads matters throughout.
 */
using Engine.Content;
using Game.Matches;
using Game.Matches.Rules.Rewards;
using Game.Matches.TargetPockets;
using Game.Physics;
using Game.Shot;
using Game.Variables;
using Xunit;
using static Game.Matches.Rules.Rewards.RewardProbabilityHelper;
using static Game.Tests.Matches.PlayedMatch;

namespace Game.Tests.Matches.Rules;

public class PocketRewardTests
{
    /// <summary>
    /// The cast only succeeds while the level plays with pocket rewards switched on, so a wrong
    /// setup fails here with an InvalidCastException.
    /// </summary>
    private static PocketRewardsRuleOn Rule => (PocketRewardsRuleOn)PlayedMatch.Match.Ruleset.PocketRewardsRule;
    /// <summary>
    /// Read afresh on each use, since the selection can change from turn to turn. A test that needs
    /// the same pocket later has to keep it in a local variable.
    /// </summary>
    private static VisualPocket TargetPocket => GameplayService.Instance.TargetPocket.SelectedPocket;
    private static int TurnsLeft => PlayedMatch.Match.Ruleset.TurnRule.RemainingTurns;

    [Fact]
    public void APotInTheRightPocketWinsWhatLiesThere()
    {
        using PlayedMatch match = OnUnlockedLevel();
        Rule.DebugSelectAward(PocketRewardsRuleOn.EXTRA_SHOT_AWARD_ID);
        match.Pot(Ball("Ball1"), TargetPocket);
        // Ten turns, less one for the pot, plus the one won.
        Assert.Equal(10, TurnsLeft);

        Rule.DebugSelectAward(PocketRewardsRuleOn.AIM_BOOST_AWARD_ID);
        match.Pot(Ball("Ball2"), TargetPocket);
        Assert.True(ShotVariables.Instance.CurrentAimBoost.Value > 0);
        Assert.Equal(9, TurnsLeft); // the extra shot comes once

        Rule.DebugSelectAward(PocketRewardsRuleOn.MOVE_CUE_BALL_AWARD_ID);
        match.Pot(Ball("Ball3"), TargetPocket);
        Assert.True(Shared.IsMoveCueBallActive.Value);
        // The aim boost won with Ball2 served for the shot at Ball3 and is used up by it.
        Assert.Equal(0, ShotVariables.Instance.CurrentAimBoost.Value);
        // Moving the cue ball stays available until the next shot is taken, even one that pots
        // nothing.
        match.Shoot(new(-100, 0), 0.1f);
        Assert.False(Shared.IsMoveCueBallActive.Value);
        Assert.Empty(match.Game.Errors);
    }

    /// <summary>With one turn bought and one won, an undo of the pot leaves the bought one.</summary>
    [Fact]
    public void AWonShotGoesBackWithItsPotAndABoughtOneStays()
    {
        using PlayedMatch match = OnUnlockedLevel();
        Shared.ExtraShots.Value++;
        Rule.DebugSelectAward(PocketRewardsRuleOn.EXTRA_SHOT_AWARD_ID);
        match.Pot(Ball("Ball1"), TargetPocket);
        Assert.Equal(11, TurnsLeft);
        match.Undo();
        // The undo returns the turn spent on the pot and removes the one won with it: 11 + 1 - 1.
        // A won turn that stayed would give 12, and losing the bought one as well would give 10.
        Assert.Equal(11, TurnsLeft);
        match.Miss();
        Assert.Equal(10, TurnsLeft);
    }

    /// <summary>Two balls, of which the first wins the shot; the last pot leaves one turn more, which is worth as much as the others.</summary>
    [Fact]
    public void AWonShotIsWorthAsMuchAsAnyOther()
    {
        // Both runs make the same seven pots out of ten turns. They end with four turns left or
        // with three, so the difference is the worth of a single leftover turn.
        Assert.Equal(500, Score(wins: true) - Score(wins: false));

        static int Score(bool wins)
        {
            using PlayedMatch match = OnUnlockedLevel();
            foreach (string ball in new[] { "Ball3", "Ball4", "Ball5", "Ball6", "Ball7" }) match.Pot(Ball(ball));
            if (wins) Rule.DebugSelectAward(PocketRewardsRuleOn.EXTRA_SHOT_AWARD_ID);
            // The pocket is chosen once and used for both last pots, so that the two runs differ
            // in the reward and not in the pots.
            VisualPocket pocket = GameplayService.Instance.TargetPocket.GetTargetPocket(PocketSelection.First);
            match.Pot(Ball("Ball1"), pocket);
            match.Pot(Ball("Ball2"), pocket);
            Assert.Equal(MatchState.Won, State);
            return Shared.CurrentScore.Value;
        }
    }

    /// <summary>
    /// Chance 1 puts an extra shot up in each turn from the second try on. The level has seven
    /// balls: after five pots two are left and the reward shows, after the sixth the next pot would
    /// win and it must be gone.
    /// </summary>
    [Fact]
    public void WhereTheNextPotWinsNoShotIsOffered()
    {
        using PlayedMatch match = OnUnlockedLevel(chance: 1);
        match.Miss();
        match.Start("LongWayHome"); // the first try has none at all
        foreach (string ball in new[] { "Ball1", "Ball2", "Ball3", "Ball4", "Ball5" }) match.Pot(Ball(ball));
        Assert.NotNull(PlayedGame.Find("RewardExtraShot"));
        match.Pot(Ball("Ball6"));
        Assert.Null(PlayedGame.Find("RewardExtraShot"));
    }

    [Theory]
    [InlineData(false, 10)]
    [InlineData(false, 1)] // the undo comes when the turns have run out
    [InlineData(true, 10)]
    public void WhileBallsAreLeftAShotIsOfferedAlsoAfterOneWasTakenBack(bool isForCueBall, int turns)
    {
        using PlayedMatch match = OnUnlockedLevel(turns, chance: 1);
        match.Miss();
        match.Start("LongWayHome"); // the first try has none at all
        // Both branches lead to a turn with all balls on the table again: the potted cue ball
        // brings Ball1 back, and the undo reverts the miss. With a single turn the miss first
        // loses the match, and the undo has to revive it along with the offer.
        if (isForCueBall) match.PotWithCueBall(Ball("Ball1"));
        else
        {
            match.Miss();
            match.Undo();
        }
        Assert.NotNull(PlayedGame.Find("RewardExtraShot"));
    }

    [Fact]
    public void WonWithTheLastTurnItWaitsForAnother()
    {
        using PlayedMatch match = OnUnlockedLevel(turns: 1);
        long owned = Player.Wallet.Reposition.Value;
        Rule.DebugSelectAward(PocketRewardsRuleOn.MOVE_CUE_BALL_AWARD_ID);
        match.Pot(Ball("Ball1"), TargetPocket);
        // The pot used up the only turn, so there is no shot to which the reward could apply yet.
        Assert.Equal((MatchState.LossOutOfTurns, false), (State, Shared.IsMoveCueBallActive.Value));
        // The turn is added before the state returns to Ongoing, so that the match has one to play
        // when it resumes. The wallet's count stays the same, because the reward is neither stored
        // there nor paid from it.
        Shared.ExtraShots.Value++;
        Shared.CurrentMatchState.Value = MatchState.Ongoing;
        Assert.Equal((true, owned), (Shared.IsMoveCueBallActive.Value, Player.Wallet.Reposition.Value));
    }

    /// <summary>
    /// A reward that still waits for a turn must not survive the undo of the pot that won it.
    /// </summary>
    [Fact]
    public void WonWithTheLastTurnItGoesBackWithItsPot()
    {
        using PlayedMatch match = OnUnlockedLevel(turns: 1);
        Rule.DebugSelectAward(PocketRewardsRuleOn.MOVE_CUE_BALL_AWARD_ID);
        match.Pot(Ball("Ball1"), TargetPocket);
        match.Undo();
        Assert.False(Shared.IsMoveCueBallActive.Value);
    }

    [Fact]
    public void WhoLeavesWhileItFliesGetsNoFurtherTurn()
    {
        using PlayedMatch match = OnUnlockedLevel();
        Rule.DebugSelectAward(PocketRewardsRuleOn.MOVE_CUE_BALL_AWARD_ID);
        // BeginPot does not wait for the turn to finish, which leaves room to quit while the
        // reward animation runs.
        BeginPot(Ball("Ball1"));
        match.Game.PlayUntil(static () => Shared.PocketRewardAnimationRunning.Value);
        Shared.CurrentMatchState.Value = MatchState.Quit;
        match.Game.PlayUntil(static () => !Shared.PocketRewardAnimationRunning.Value);
        // A little more time lets anything that follows the animation happen before the check.
        match.Game.Play(0.1);
        Assert.False(Shared.TurnPrepared.Value || Shared.IsMoveCueBallActive.Value);
    }

    /// <summary>
    /// Zero turns stands for no limit here and must not be taken for having played the last one.
    /// </summary>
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
        // The reward is five percent of the level's entry cost, a twentieth.
        long before = Shared.Coins.Value, won = Shared.CurrentLevel.Value.CoinEntryCost() / 20;
        // With a reward of zero the comparisons below would hold even if no coins were ever paid.
        Assert.NotEqual(0, won);
        Rule.DebugSelectAward(PocketRewardsRuleOn.COINS_5_AWARD_ID);
        match.Game.Play(0.6);
        match.Game.TakePicture("pocket-reward");
        match.Pot(Ball("Ball1"), TargetPocket);
        match.Game.TakePicture("pocket-reward-won");
        match.Pot(Ball("Ball2"), TargetPocket);
        Assert.Equal(before + won, Shared.Coins.Value);
        // The first undo takes back only Ball2, which won nothing. The second takes back Ball1,
        // and the coins go with it.
        match.Undo();
        Assert.Equal(before + won, Shared.Coins.Value);
        match.Undo();
        Assert.Equal(before, Shared.Coins.Value);
        match.Pot(Ball("Ball1"), TargetPocket);
        // Potting Ball1 again pays nothing, since the undone reward does not return to the pocket.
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
        // Two pots from ten turns leave 8. Had the reward outlived the first pot, the second would
        // have won a turn and left 9.
        Assert.Equal(8, TurnsLeft);

        Rule.DebugSelectAward(PocketRewardsRuleOn.EXTRA_SHOT_AWARD_ID);
        // The undo brings the count back to 9 and drops the reward just placed, so repeating the
        // pot leaves 8 again.
        match.Undo();
        match.Pot(Ball("Ball2"), rewarded);
        Assert.Equal(8, TurnsLeft);
        Assert.Empty(match.Game.Errors);
    }

    /// <summary>Shares add up to 1, and a reward without weight is never drawn.</summary>
    [Theory]
    [InlineData(0, "a a b c")]
    [InlineData(10, "a b b b")]
    public void TheDrawFollowsTheWeights(int fails, string drawn)
    {
        // A weight is the fixed part plus the variable part times the fails. Without fails the
        // upper limits are a 0.4, b 0.7 and c 1. With ten, b weighs 3.3 of 4 in all, so the limits
        // are 0.1, 0.925 and 1, and a draw of 0.9 still gives b. The weightless entry stands
        // first, where a draw of 0 could hit it.
        RewardWeight[] weights = [new("never", 0, 0), new("a", 0.4f, 0), new("b", 0.3f, 0.3f), new("c", 0.3f, 0)];
        RewardChanceEntry[] chances = ProcessRewardProbabilities(weights, fails);
        Assert.Equal(1, chances[^1].MaximumChance, 5);
        Assert.Equal(drawn, string.Join(' ', new[] { 0, 0.3f, 0.6f, 0.9f }.Select(value => Draw(chances, value))));
    }

    /// <param name="chance">Of an extra shot in each turn. Without it, rewards only come by the test's own hand.</param>
    private static PlayedMatch OnUnlockedLevel(int turns = 10, int chance = 0)
    {
        // A chance of 0 sets both the rate and the limit of appearances to 0, while 1 allows up to
        // 99 of them. The weights name only the extra shot, so nothing else can be drawn.
        PlayedMatch match = new("LongWayHome",
            ("configuration/Production/table_pocketRewards.json", $$"""
            [{ "key": "default", "enabled": true, "matchMaxAppearanceLimit": {{99 * chance}}, "turnLimitMin": 0, "fixedChanceRate": {{chance}}, "variableChanceRate": 0 }]
            """),
            ("configuration/Production/table_pocketRewardsWeights.json", """[{ "key": "extraShot", "fixedChanceRate": 1, "variableChanceRate": 0 }]"""));
        Library.Get<IntVariable>("MaximumUnlockedLevel").Value = 6; // level 7 is the first with rewards
        // Unlocked level and turns are set once the constructor has loaded the level; the second
        // start makes the match play by them.
        Shared.CurrentLevel.Value.TurnConstraints = turns;
        match.Start("LongWayHome");
        return match;
    }
}
