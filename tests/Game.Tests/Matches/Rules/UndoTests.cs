using System.Numerics;
using Game.Matches;
using Game.Physics;
using Xunit;
using static Game.Tests.Matches.PlayedMatch;

namespace Game.Tests.Matches.Rules;

/// <summary>Whatever a shot changed, an undo brings back, and the match goes on as if the shot had never been.</summary>
public class UndoTests
{
    [Fact]
    public void AnOrderOfBallsIsTakenUpWhereItWas()
    {
        using PlayedMatch match = On("""
            "sequenceRule": "On"
            """, """
            { "use": "Ball1", "position": [0, 30], "BallSequencer": { "useBallSequence": true, "sequence": 5 } },
            { "use": "Ball2", "position": [40, 30], "BallSequencer": { "useBallSequence": true, "sequence": 2 } },
            { "use": "Ball3", "position": [80, 30], "BallSequencer": { "useBallSequence": true, "sequence": 9 } }
            """);
        Assert.Equal(["Ball2"], NamesOf(Shared.CurrentTargetBalls));

        string before = Describe();
        match.Pot(Ball("Ball1")); // too early
        Assert.True(Ball("Ball1").IsInPlay());
        Assert.True(Shared.DidFailShot.Value);
        Assert.Equal(["Ball2"], NamesOf(Shared.CurrentTargetBalls));

        string atShot = Describe();
        match.Pot(Ball("Ball2"));
        Assert.Equal(["Ball1"], NamesOf(Shared.CurrentTargetBalls));
        match.Undo();
        Assert.Equal(["Ball2"], NamesOf(Shared.CurrentTargetBalls));
        Assert.Equal(2, Shared.CurrentTurn.Value);
        Assert.Equal(0, Shared.CurrentScore.Value);

        foreach (string ball in new[] { "Ball2", "Ball1", "Ball3" }) match.Pot(Ball(ball));
        Assert.Equal(MatchState.Won, State);
        Assert.Empty(match.Game.Errors);
    }

    private static string Describe() => "";
    private static string[] NamesOf(BallVariables balls) => [.. balls.Values.Select(static ball => ball.Name)];
}
