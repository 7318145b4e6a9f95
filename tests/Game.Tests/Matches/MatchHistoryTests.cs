/*
 * Plays two shots and takes them back one at a time with MatchHistory. The history holds one entry
 * at the first turn and grows by one with each shot, so two loads bring it from three back to one.
 */
using System.Numerics;
using Engine.Content;
using Game.Matches;
using Game.Physics;
using Xunit;
using static Game.Tests.Matches.PlayedMatch;

namespace Game.Tests.Matches;

public class MatchHistoryTests
{
    [Fact]
    public void ASnapshotBringsBackTheTableAsTheShotFoundIt()
    {
        using PlayedMatch match = new("FirstLight");
        MatchHistory history = Library.Get<MatchHistory>("MatchHistory");
        Ball cueBall = Shared.CueBall.Value, ball = Ball("Ball1");
        Assert.Equal(1, history.HistorySize);

        cueBall.SpotAt(new(-30, 10)); // moved by hand after the turn was recorded
        match.Shoot(new(-100, 10), 0.1f);
        Assert.Equal(2, history.HistorySize);
        match.Pot(ball);
        Assert.Equal(3, history.HistorySize);
        Assert.False(ball.SceneObject.IsActive);

        // Undoes the pot: turn 2 is current again and Ball1 is an active target without a pocket.
        history.LoadPreviousMemento();
        Assert.True(ball.IsInPlay() && ball.SceneObject.IsActive);
        Assert.Null(ball.PocketOwner);
        Assert.Equal((2, 0), (Shared.CurrentTurn.Value, Shared.PottedBalls.Values.Length));
        Assert.True(Shared.CurrentTargetBalls.Contains(ball));

        // The cue ball returns to where the hand had put it, not to where the turn began.
        history.LoadPreviousMemento();
        Assert.Equal(new Vector2(-30, 10), cueBall.Position);
        Assert.Equal((1, 1, 0), (history.HistorySize, Shared.CurrentTurn.Value, Shared.CurrentScore.Value));
    }
}
