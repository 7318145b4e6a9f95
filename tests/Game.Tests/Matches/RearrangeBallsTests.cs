/*
 * Drags Ball1 before, while and after the rearranging tool is on, and expects it to move only in
 * between. The tool has to be initialized through GameplayService before it can be fetched and
 * enabled.
 */
using System.Numerics;
using Game.Matches;
using Game.Matches.Arranging;
using Game.Physics;
using Xunit;
using static Game.Tests.Matches.PlayedMatch;

namespace Game.Tests.Matches;

public class RearrangeBallsTests
{
    [Fact]
    public void BallsFollowTheHandOnlyWhileTheToolIsOn()
    {
        using PlayedMatch match = new("FirstLight");
        match.Game.Play(1);
        Ball ball = Ball("Ball1");
        Vector2 home = ball.Position;
        match.Game.Drag("Ball1", new(-100, -100));
        Assert.Equal(home, ball.Position);

        GameplayService.Instance.InitializeRearrangeBallsSystem();
        RearrangeBallsSystem tool = GameplayService.Instance.RearrangeBallsSystem;
        tool.EnableRearrange();
        // Enabling twice must not give the ball a second RearrangeableBall.
        tool.EnableRearrange();
        Assert.Single(ball.GetComponents<RearrangeableBall>());
        match.Game.Drag("Ball1", new(-100, -100));
        Assert.True(ball.Position.X < home.X - 10 && ball.Position.Y < home.Y - 10);

        tool.DisableRearrange();
        // Measured anew, because the second drag has moved the ball.
        home = ball.Position;
        match.Game.Frame();
        match.Game.Drag("Ball1", new(-100, -100));
        Assert.Equal(home, ball.Position);
        Assert.Empty(match.Game.Errors);
    }
}
