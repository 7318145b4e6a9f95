/*
 * Checks what is counted across shots and matches: failures and the extra turns they bring, when
 * helpers may be used, and accuracy. The counters are library variables that the match changes as
 * it starts, plays and ends, so the tests set them before a start or read them right after a shot.
 */
using Engine.Content;
using Game.Matches;
using Game.Variables;
using Xunit;
using static Game.Tests.Matches.PlayedMatch;

namespace Game.Tests.Matches.Rules;

public class ProgressTests
{
    private static IntVariable FailsCounter => Library.Get<IntVariable>("FailsCounter");

    /// <summary>Each match counts as a failure until it is won. Whoever fails often gets more turns.</summary>
    [Theory]
    [InlineData(1, 2, 0, 0)]
    [InlineData(2, 3, 1, 1)]
    [InlineData(5, 6, 2, 4)]
    [InlineData(9, 9, 2, 7)]
    public void FailuresBringExtraTurnsAndAWinTakesThemBack(int before, int during, int extraTurns, int afterWin)
    {
        using PlayedMatch match = new("FirstLight",
            ("configuration/Production/table_failsCounterSettings.json", """[{ "key": "default", "increment": 1, "decrement": 2, "min": 0, "max": 9 }]"""),
            ("configuration/Production/table_difficultySegmentationSettings.json", """
                [{ "key": "a", "failsCounterMinInclusive": 0, "failsCounterMaxExclusive": 3, "shotsToAdd": 0 },
                 { "key": "b", "failsCounterMinInclusive": 3, "failsCounterMaxExclusive": 6, "shotsToAdd": 1 },
                 { "key": "c", "failsCounterMinInclusive": 6, "failsCounterMaxExclusive": 6, "shotsToAdd": 2 }]
                """));
        // A start adds 1, capped at 9, and a win takes off 2, not below 0: 5 becomes 6, then 4,
        // while 9 stays 9 and then drops to 7. The segment is chosen by the raised count, and the
        // last one also holds for 9, though its upper bound is 6.
        FailsCounter.Value = before;
        Shared.CurrentLevel.Value.TurnConstraints = 3 - extraTurns; // so that the last turn wins
        match.Start("FirstLight");
        Assert.Equal((during, 3), (FailsCounter.Value, PlayedMatch.Match.Ruleset.TurnRule.RemainingTurns));
        foreach (string ball in new[] { "Ball1", "Ball2", "Ball3" }) match.Pot(Ball(ball));
        Assert.Equal(MatchState.Won, State);
        Assert.Equal(afterWin, FailsCounter.Value);
    }

    [Fact]
    public void HelpersRestWhileBallsMoveAndCostNothingWhenOwned()
    {
        using PlayedMatch match = new("FirstLight");
        Assert.True(Shared.CanUseConsumables.Value);
        // The shot is taken directly on the match, so that the state can be checked while the
        // balls still roll.
        PlayedMatch.Match.TakeShot(new(-1, 0), 0, 0, 0.3f);
        Assert.False(Shared.CanUseConsumables.Value);
        match.Game.PlayUntil(static () => Shared.TurnPrepared.Value);
        Assert.True(Shared.CanUseConsumables.Value);
        Assert.Equal("buy_undo", Library.Get<StringVariable>("UndoTransaction").Value);
    }

    [Fact]
    public void OnlyShotsThatPotATargetAreAccurate()
    {
        using PlayedMatch match = new("FirstLight");
        match.Shoot(new(-100, 0), 0.1f);
        match.Pot(Ball("Ball1"));
        match.Shoot(new(-100, 0), 0.1f);
        // One of three shots potted a target, and the percentage is rounded to one decimal.
        Assert.Equal(33.3f, Library.Get<FloatVariable>("TotalAccuracy").Value);
    }
}
