/*
 * Plays short matches through PlayedMatch and checks which balls are due, what happens to one
 * potted out of turn, and when late balls join. A test builds its table from inline rules and
 * balls or from a named level, pots balls, and reads the outcome from the static Shared variables.
 * That state belongs to the running match, so each test reads it while its match is still in
 * scope.
 */
using System.Numerics;
using Engine.Content;
using Game.Matches;
using Game.Physics;
using Xunit;
using static Game.Tests.Matches.PlayedMatch;

namespace Game.Tests.Matches.Rules;

/// <summary>Which balls have to be potted, in which order, and when they come.</summary>
public class GoalTests
{
    /// <summary>
    /// The sequence numbers only rank the balls and may have gaps: 5, 2 and 9 give the order Ball2,
    /// Ball1, Ball3. Ball4 has no number and is not needed for the win.
    /// </summary>
    [Fact]
    public void BallsOfAnOrderCountOneGroupAfterTheOther()
    {
        using PlayedMatch match = On("""
            "sequenceRule": "On"
            """, """
            { "use": "Ball1", "position": [0, 30], "BallSequencer": { "useBallSequence": true, "sequence": 5 } },
            { "use": "Ball2", "position": [40, 30], "BallSequencer": { "useBallSequence": true, "sequence": 2 } },
            { "use": "Ball3", "position": [80, 30], "BallSequencer": { "useBallSequence": true, "sequence": 9 } },
            { "use": "Ball4", "position": [80, -30] }
            """);
        Assert.Equal("Ball2", NamesOf(Shared.CurrentTargetBalls));
        Assert.Equal("Pot the ringed ball, then the next", PlayedMatch.Match.Ruleset.TargetBallsRule.Description); // and not "all 4"

        match.Pot(Ball("Ball1")); // too early
        Assert.True(Ball("Ball1").IsInPlay() && Shared.DidFailShot.Value);
        match.Pot(Ball("Ball4")); // has no place in the order
        Assert.False(Ball("Ball4").IsInPlay());
        Assert.Equal("Ball2", NamesOf(Shared.CurrentTargetBalls));

        // The next group opens within the same shot.
        ITableMatch listener = PlayedMatch.Match;
        // These pots are reported straight to the match, with no shot that ends, so the due ball
        // has to move on inside the collision handler. Otherwise Ball1 would still be too early
        // when it follows Ball2.
        foreach (string ball in new[] { "Ball2", "Ball1" })
        {
            Ball(ball).SetState(Library.Get<BallState>("BallPocketed"));
            listener.HandleBallPocketCollision(new(1, 1, Ball(ball), Shared.CurrentPockets.Values[0].PocketRepresentation));
        }
        Assert.Equal("Ball3", NamesOf(Shared.CurrentTargetBalls));
        match.Pot(Ball("Ball3"));
        Assert.Equal(MatchState.Won, State);
    }

    /// <summary>When the 3 drops, the 2 is due but lies in a pocket: for a moment no ball counts.</summary>
    [Fact]
    public void AllBallsThatFellTooEarlyInOneShotComeBack()
    {
        using PlayedMatch match = new("OneTwoTea");
        // Each ball starts on the line from its pocket's aim point into the table and rolls back
        // at speed 50. The distances 1, 6 and 12 make them fall in the order Ball2, Ball1, Ball3.
        foreach ((string ball, int pocket, float distance) in new[] { ("Ball2", 0, 1f), ("Ball1", 2, 6), ("Ball3", 3, 12) })
        {
            Pocket aimed = Shared.CurrentPockets.Values[pocket].PocketRepresentation;
            Vector2 inwards = Vector2.Normalize(aimed.AimPosition - aimed.Position);
            Ball(ball).SpotAt(aimed.AimPosition + inwards * distance);
            Ball(ball).Velocity = inwards * -50;
        }
        match.Shoot(Vector2.Zero, 0.01f);

        Assert.Equal(("Ball1", "Ball2"), (NamesOf(Shared.PottedBalls), NamesOf(Shared.CurrentTargetBalls)));
        Assert.True(Ball("Ball2").IsInPlay() && Ball("Ball3").IsInPlay());
    }

    [Fact]
    public void OnlyMarkedBallsHaveToBePotted()
    {
        using PlayedMatch match = new("TwoGulls");
        Assert.Equal(("Ball9 Ball10", 2), (NamesOf(Shared.CurrentTargetBalls), Shared.MatchTotalTargetBalls.Value));
        match.Pot(Ball("Ball4"));
        Assert.True(Shared.DidFailShot.Value);
        match.Pot(Ball("Ball9"));
        match.Pot(Ball("Ball10"));
        Assert.Equal(MatchState.Won, State);
    }

    /// <summary>Two late balls, and those that are on the table as each turn is prepared.</summary>
    [Theory]
    [InlineData("Off", "3 5", "4 3 2 1")]
    [InlineData("OnXRemaining", "1 1", "2 3 2 1")]
    [InlineData("OnXRemaining", "1 2", "3 2 2 1")]
    [InlineData("AfterXTarget", "0 2", "3 2 2 1")]
    [InlineData("OnTurnX", "2 3", "2 2 2 1")]
    public void LateBallsCome(string rule, string when, string ballsLeft)
    {
        string[] at = when.Split(' ');
        using PlayedMatch match = On($$"""
            "spawnerRule": "{{rule}}"
            """, $$"""
            { "use": "Ball1", "position": [0, 30] }, { "use": "Ball2", "position": [40, 30] },
            { "use": "Ball3", "position": [80, 30], "BallSpawner": { "spawnBall": true, "spawnAt": {{at[0]}}, "spawnRadius": 10 } },
            { "use": "Ball4", "position": [80, 30], "BallSpawner": { "spawnBall": true, "spawnAt": {{at[1]}}, "spawnRadius": 10 } }
            """);
        // With OnXRemaining and "1 2", Ball4 is there at once because two balls remain (3). A pot
        // leaves 2, the next leaves 1 and brings Ball3 (2), then come 1 and 0.
        List<int> left = [Shared.CurrentTargetBalls.Values.Length];
        while (State == MatchState.Ongoing)
        {
            match.Pot(Shared.CurrentTargetBalls.Values[0]);
            left.Add(Shared.CurrentTargetBalls.Values.Length);
        }
        // The winning pot still adds its count before the loop ends, hence the extra 0.
        Assert.Equal(ballsLeft + " 0", string.Join(' ', left));
        Assert.Equal(4, Shared.PottedTargetBalls.Values.Length);
    }
}
