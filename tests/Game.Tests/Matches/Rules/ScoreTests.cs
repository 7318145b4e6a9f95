using Game.Matches;
using Game.Physics;
using Xunit;
using static Game.Tests.Matches.PlayedMatch;

namespace Game.Tests.Matches.Rules;

public class ScoreTests
{
    private static readonly (string, string) awards = ("configuration/Production/table_shotAwardConfiguration.json", """
        [{ "key": "default", "targetAward": 10, "combinationShotAward": 20, "consecutiveShotAward": 5, "multiShotAward": 15, "cushionShotAward": 7,
           "remainingShotAward": 1, "remainingExtraShotAward": 1 }]
        """);

    private static ITableMatch Listener => PlayedMatch.Match;
    private static Pocket Corner => Shared.CurrentPockets.Values[0].PocketRepresentation;

    [Fact]
    public void EachKindOfShotHasItsPointsAndItsBanner()
    {
        using PlayedMatch match = new("FirstLight", awards);
        Drop(Ball("Ball1"), 1, afterCueBall: true);
        Assert.Equal(10, Shared.CurrentScore.Value);
        foreach (var rule in PlayedMatch.Match.Ruleset.ScoreShotRules) rule.OnPrepareTurn();

        // Two more in the next shot, the second by way of the first.
        Drop(Ball("Ball2"), 2, afterCueBall: true);
        Drop(Ball("Ball3"), 3, afterCueBall: false);
        Assert.Equal(10 + 70, Shared.CurrentScore.Value);
        Assert.Equal(
            [(SpecialShotType.Multi, "×2"), (SpecialShotType.Combo, ""), (SpecialShotType.Consecutive, "×2"), (SpecialShotType.Consecutive, "×3")],
            Shared.SpecialShots.Values.Select(static shot => (shot.Type, shot.NumberLabel)));
    }

    /// <summary>The cushion has to be met before the pot, away from the pocket's own jaws, by the ball or by the one that sent it off.</summary>
    [Theory]
    [InlineData("Ball1", 1, -50, true)]
    [InlineData("BallCue", 1, -50, true)]
    [InlineData("BallCue", 3, -50, false)]
    [InlineData("Ball1", 9, -50, false)]
    [InlineData("Ball1", 1, -117, false)]
    [InlineData("Ball2", 1, -50, false)]
    public void APotOffACushion(string ball, long time, float cushionEnd, bool counts)
    {
        using PlayedMatch match = new("FirstLight", awards);
        Listener.HandleCushionCollision(new(0, 1, time, Ball(ball), new(0, -63.5f), new(cushionEnd, -63.5f)));
        Drop(Ball("Ball1"), 2, afterCueBall: true);
        Assert.Equal(counts ? 17 : 10, Shared.CurrentScore.Value);
    }

    /// <summary>Reports a ball as hit and potted, without playing it.</summary>
    private static void Drop(Ball ball, long time, bool afterCueBall)
    {
        if (afterCueBall) Listener.HandleBallCollision(new(0, 1, time, Shared.CueBall.Value, ball));
        ball.PocketOwner = Corner;
        Listener.HandleBallPocketCollision(new(1, time, ball, Corner));
    }
}
