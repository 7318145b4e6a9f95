/*
 * Pots the cue ball and checks what it costs in turns, streak and balls, and that the match goes
 * on properly afterwards. The penalty comes from the CueBallPotRule test group, which is set
 * before the match is started anew. The second test covers the case where the penalty uses up the
 * last turn and an extra shot is bought.
 */
using System.Numerics;
using Game.Configuration.ABTests;
using Game.Matches;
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

        Vector2 from = match.PotWithCueBall(Ball("Ball2"));
        Assert.Equal(from, Shared.CueBall.Value.Position);
        Assert.True(Shared.CueBall.Value.IsInPlay());
        // The pot of Ball1 led to turn 2, so the penalty leads to turn 3, or to turn 4 where two
        // are taken.
        Assert.Equal(2 + turns, Shared.CurrentTurn.Value);
        Assert.Empty(Shared.ConsecutiveBallsShot.Values);
        Assert.Equal(takesBackPots, Ball("Ball2").IsInPlay());
        Assert.False(Shared.BlockGameplayInput.Value || Shared.HasPottedCueBall.Value || Shared.OngoingShot.Value);

        // Its turn can be taken back as any other.
        match.Undo();
        // The undo must restore the table as it was when the shot was taken, whichever penalty
        // applied.
        Assert.Equal(match.AtShot, Describe());
        Assert.Equal(2, Shared.CurrentTurn.Value);
        Assert.Empty(match.Game.Errors);
    }

    [Fact]
    public void WithTheLastTurnTheMatchIsLost()
    {
        using PlayedMatch match = On("", """{ "use": "Ball1", "position": [0, 30] }""", turns: 1);
        match.PotWithCueBall(Ball("Ball1"));
        Assert.Equal(MatchState.LossOutOfTurns, State);
        // The shot stays open while the match is lost; the purchase then lets play continue with
        // Ball1 back on the table.
        Assert.True(Shared.OngoingShot.Value);
        Shared.ExtraShots.Value++;
        Engine.Content.Library.Get<ExtraShotsEventDelegate>("ExtraShotsPurchased").ExtraShotsPurchasedOnOutOfTurns();
        Assert.Equal(MatchState.Ongoing, State);
        match.Pot(Ball("Ball1"));
        Assert.Equal(MatchState.Won, State);
    }
}
