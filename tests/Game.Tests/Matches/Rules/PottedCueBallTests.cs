using System.Numerics;
using Game.Configuration.ABTests;
using Game.Matches;
using Game.Physics;
using Xunit;
using static Game.Tests.Matches.PlayedMatch;

namespace Game.Tests.Matches.Rules;

public class PottedCueBallTests
{
    /// <summary>The cue ball always returns to where it was shot from. The configuration says what that costs.</summary>
    [Theory]
    [InlineData("default", 1, true)]
    [InlineData("decreaseTurns", 2, false)]
    [InlineData("breakStreak", 1, false)]
    public void ItCostsWhatTheConfigurationSays(string punishment, int turns, bool takesBackPots)
    {
        using PlayedMatch match = new("FirstLight");
        ABTestService.SetUserGroups(("CueBallPotRule", punishment)); // the next match plays by it
        match.Start("FirstLight");
        match.Pot(Ball("Ball1"));
        Assert.Single(Shared.ConsecutiveBallsShot.Values);

        Vector2 from = PotCueBallAnd(match, Ball("Ball2"));
        Assert.Equal(from, Shared.CueBall.Value.Position);
        Assert.True(Shared.CueBall.Value.IsInPlay());
        Assert.Equal(2 + turns, Shared.CurrentTurn.Value);
        Assert.Empty(Shared.ConsecutiveBallsShot.Values);
        Assert.Equal(takesBackPots, Ball("Ball2").IsInPlay());
        Assert.False(Shared.BlockGameplayInput.Value || Shared.HasPottedCueBall.Value || Shared.OngoingShot.Value);

        // Its turn can be taken back as any other.
        match.Undo();
        Assert.Equal(match.AtShot, Describe());
        Assert.Equal(2, Shared.CurrentTurn.Value);
        Assert.Empty(match.Game.Errors);
    }

    [Fact]
    public void WithTheLastTurnTheMatchIsLost()
    {
        using PlayedMatch match = On("", """{ "use": "Ball1", "position": [0, 30] }""", turns: 1);
        PotCueBallAnd(match, Ball("Ball1"));
        Assert.Equal(MatchState.LossOutOfTurns, State);
        Assert.True(Shared.OngoingShot.Value);
        Shared.ExtraShots.Value++;
        Engine.Content.Library.Get<ExtraShotsEventDelegate>("ExtraShotsPurchased").ExtraShotsPurchasedOnOutOfTurns();
        Assert.Equal(MatchState.Ongoing, State);
        match.Pot(Ball("Ball1"));
        Assert.Equal(MatchState.Won, State);
    }

    /// <summary>Sends both balls into a corner, and answers where the cue ball was shot from.</summary>
    private static Vector2 PotCueBallAnd(PlayedMatch match, Ball ball)
    {
        Pocket pocket = Shared.CurrentPockets.Values[0].PocketRepresentation;
        Vector2 inwards = Vector2.Normalize(pocket.AimPosition - pocket.Position), from = pocket.AimPosition + inwards * 30;
        ball.SpotAt(pocket.AimPosition + inwards * 6);
        Shared.CueBall.Value.SpotAt(from);
        match.Shoot(pocket.AimPosition, 0.5f, new(0, 1));
        Assert.Contains(Shared.CurrentTable.Value.ShotResults.PocketCollisions, pot => pot.Ball.Type == BallType.Cue);
        Assert.Contains(Shared.CurrentTable.Value.ShotResults.PocketCollisions, pot => pot.Ball == ball);
        return from;
    }
}
