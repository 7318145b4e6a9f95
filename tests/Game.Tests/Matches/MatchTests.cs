using System.Numerics;
using Game.Matches;
using Game.Physics;
using Game.States;
using Xunit;
using static Game.Tests.Matches.PlayedMatch;

namespace Game.Tests.Matches;

public class MatchTests
{
    [Fact]
    public void ALevelIsWonAndTheNextOneOpens()
    {
        using PlayedMatch match = new("FirstLight");
        Assert.Equal(3, Shared.MatchTotalTargetBalls.Value);
        foreach (string ball in new[] { "Ball1", "Ball2", "Ball3" }) match.Pot(Ball(ball));
        Assert.Equal(MatchState.Won, State);
        Assert.Equal(1, Player.MaximumUnlockedLevel.Value);
        match.Game.Play(1);
        match.Game.TakePicture("match");
        Assert.Empty(match.Game.Errors);
    }
}
