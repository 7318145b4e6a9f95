/*
 * Drives real matches frame by frame and compares what the screen shows with the shared match
 * state. PlayedMatch starts a match and plays shots, while PlayedGame finds texts and buttons by
 * their names. Time in the game passes through calls such as Play, Frame and PlayUntil, so a test
 * lets some pass between an action and the check of its effect. The last test needs no game and
 * calls the meter's arithmetic directly.
 */
using Game.Matches;
using Game.Presentation;
using Game.Shot;
using Game.Tests.Matches;
using SkiaSharp;
using Xunit;
using static Game.Tests.Matches.PlayedMatch;

namespace Game.Tests.Presentation;

public class MatchScreenTests
{
    [Fact]
    public void TheScreenFollowsTheMatchAndItsHelpersWork()
    {
        using PlayedMatch match = new("OneTwoTea");
        match.Game.Play(1);
        match.Game.TakePicture("match-start");
        Assert.Equal(("0/3", "9", false), (PlayedGame.TextOf("Progress"), PlayedGame.TextOf("Turns/Number"), PlayedGame.IsUsable("Undo")));
        match.Pot(Shared.CurrentTargetBalls.Values[0]);
        match.Game.Play(1);
        match.Game.TakePicture("match");
        Assert.Equal(("1/3", "8", true), (PlayedGame.TextOf("Progress"), PlayedGame.TextOf("Turns/Number"), PlayedGame.IsUsable("Undo")));
        Assert.NotEqual("0", PlayedGame.TextOf("StarMeter/Score"));

        // Read before the undo, because the check further down asks just for a change and so holds
        // for whatever number is owned.
        string owned = PlayedGame.TextOf("Undo/Count");
        match.Game.Press("Undo");
        match.Game.PlayUntil(static () => Shared.TurnPrepared.Value);
        Assert.Equal(("0/3", "9", "0"), (PlayedGame.TextOf("Progress"), PlayedGame.TextOf("Turns/Number"), PlayedGame.TextOf("StarMeter/Score")));
        Assert.NotEqual(owned, PlayedGame.TextOf("Undo/Count"));

        match.Game.Play(0.5);
        match.Game.TakePicture("match-undone");
        match.Game.Press("AimBoost");
        match.Game.Press("Reposition");
        Assert.True(ShotVariables.Instance.CurrentAimBoost.Value > 0 && Shared.IsMoveCueBallActive.Value);
        match.Game.Frame();
        Assert.False(PlayedGame.IsUsable("AimBoost")); // once for each shot
        Assert.Empty(match.Game.Errors);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void TheTurnsLeftAtAWinFlyToTheMeterAndBecomeScore(bool isCutShort)
    {
        using PlayedMatch match = On("", """{ "use": "Ball1", "position": [0, 0] }""", turns: 6);
        Ball("Ball1").SpotAt(new(110, 50));
        Shared.CueBall.Value.SpotAt(new(85, 35));
        // The direction is the way from the cue ball to Ball1, (110 - 85, 50 - 35) = (25, 15), so
        // the shot goes straight at it.
        PlayedMatch.Match.TakeShot(new(25, 15), 0, -0.3f, 0.3f);
        match.Game.PlayUntilShown("FlyingTurn");
        match.Game.Play(0.4);
        // Of six turns one is spent; the count must already have dropped below five, so that the
        // cut below falls in the middle of it.
        Assert.NotEqual("5", PlayedGame.TextOf("Turns/Number"));
        if (isCutShort) match.Game.Press("TurnsLeft");
        match.Game.Play(0.1);
        Assert.Equal(isCutShort, State == MatchState.Won);
        match.Game.PlayUntil(static () => State == MatchState.Won);
        // Five turns left at 500 each make 2500, which leaves 300 for the shot itself. Both cases
        // must end at this sum.
        Assert.Equal((2800, "0"), (Shared.CurrentScore.Value, PlayedGame.TextOf("Turns/Number")));
    }

    [Fact]
    public void InWhicheverFrameThatIsCutShortItBringsTheSame()
    {
        using PlayedMatch match = On("", """{ "use": "Ball1", "position": [0, 0] }""", turns: 2);
        bool isFlying = true;
        // Starts the match anew and cuts the count short one frame later in each round. The round
        // that no longer finds a FlyingTurn is still checked, then the loop ends.
        for (int frames = 1; isFlying; frames++)
        {
            match.Start("Tested");
            int turns = Shared.CurrentRuleset.Value.TurnRule.RemainingTurns;
            Shared.CurrentMatchState.Value = MatchState.PrepareWin;
            for (int frame = 0; frame < frames; frame++) match.Game.Frame();
            isFlying = PlayedGame.Find("FlyingTurn") != null;
            match.Game.Press("TurnsLeft");
            match.Game.PlayUntil(static () => State == MatchState.Won);
            // The frame number stands on both sides so that a failure names the frame it happened
            // in.
            Assert.Equal(
                (frames, turns * 500, ScoreVariable.FormatValueToScore(turns * 500), "0"),
                (frames, Shared.CurrentScore.Value, PlayedGame.TextOf("StarMeter/Score"), PlayedGame.TextOf("Turns/Number")));
        }
    }

    [Fact]
    public void WhileThePlayerThinksTheMatchMakesNoGarbage()
    {
        using PlayedMatch match = new("TwoGulls");
        match.Game.Play(2);
        using SKSurface surface = SKSurface.Create(new SKImageInfo(1280, 720));
        // Lets one-time allocations pass before the measurement begins.
        for (int i = 0; i < 60; i++) match.Game.Frame(canvas: surface.Canvas);
        long before = GC.GetAllocatedBytesForCurrentThread();
        for (int i = 0; i < 120; i++) match.Game.Frame(canvas: surface.Canvas);
        // Bounds the average for a frame, counting this thread alone.
        Assert.InRange((GC.GetAllocatedBytesForCurrentThread() - before) / 120, 0, 500);
    }

    /// <summary>
    /// Between two stars the share grows evenly: 50 is half of 100 and gives half of 0.3, and 250
    /// lies halfway between 0.6 and 0.9. A score past the last star, such as 900, ends at 1.
    /// </summary>
    [Theory]
    [InlineData(50, 0.15)]
    [InlineData(100, 0.3)]
    [InlineData(250, 0.75)]
    [InlineData(900, 1)]
    public void EachStarHasItsPlaceOnTheMeter(int score, float share) =>
        Assert.Equal(share, StarMeter.GetScorePercentage(score, [100, 200, 300], [0.3f, 0.6f, 0.9f]), 3);
}
