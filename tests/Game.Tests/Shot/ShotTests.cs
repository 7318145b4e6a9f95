/*
 * Plays shots through the window's input, by presses, drags, holds and keys, and reads the outcome
 * from the shared variables of the match. Every test has its own match on one level. Since input
 * and animations take effect as frames pass, a test lets some game time go by before it looks. The
 * tests about interruptions break off a held gesture, let go, and then undo the interruption by
 * the same word, so each word needs a case in both switches.
 */
using System.Numerics;
using Engine.Content;
using Engine.Hosting;
using Engine.Objects;
using Game.Cues;
using Game.Matches;
using Game.Physics;
using Game.Shot;
using Game.States;
using Game.Tests.Matches;
using Game.UI.Motion;
using Services.NativeLibrary;
using Services.StandIns;
using Xunit;

namespace Game.Tests.Shot;

/// <summary>Shots made by hand, in a match.</summary>
public sealed class ShotTests : IDisposable
{
    /// <summary>
    /// Made anew for each test and each row of a theory, since xUnit creates the class for each of
    /// them.
    /// </summary>
    private readonly PlayedMatch match = new("FirstLight");

    private static MatchVariables Shared => MatchVariables.Instance;
    private static ShotVariables Values => ShotVariables.Instance;
    private static Ball CueBall => Shared.CueBall.Value;
    private static Guideline Guideline => Loaded.All<Guideline>()[0];

    private PlayedGame Game => match.Game;

    /// <summary>
    /// Runs after every test, so an error recorded by the game fails even a test whose own
    /// assertions passed.
    /// </summary>
    public void Dispose()
    {
        Assert.Empty(Game.Errors);
        match.Dispose();
    }

    [Fact]
    public void TapDragAndPullMakeAShot()
    {
        Game.Play(1);
        Ball target = PlayedMatch.Ball("Ball2");
        Game.Press("Ball2");
        // The tap must aim at the middle of the ball, to half a degree.
        Assert.Equal(DegreesTo(target.Position), Values.CurrentCueAngle.Value, 0.5);
        Assert.True(Guideline.IsPointingToLegalBall);
        // The hit position is where the cue ball's centre is at contact, which is the sum of both
        // radii from the target's centre.
        Assert.Equal(CueBall.Radius + target.Radius, Vector2.Distance(Guideline.HitPosition, target.Position), 0.01);

        // From the middle of the screen, which lies to the left of the ball, downwards: the cue turns left.
        float tapped = Values.CurrentCueAngle.Value;
        Game.Drag("AimArea", new(0, -60), 30);
        Game.Play(0.2);
        // Bounded on both sides: the drag must turn the cue, but not swing it round to the finger
        // as a tap would.
        Assert.InRange(Values.CurrentCueAngle.Value, tapped + 0.5f, tapped + 10);

        // Both are kept from before the pull, because the ball leaves its place and the cue may be
        // turned for the next turn.
        Vector2 start = CueBall.Position;
        float aimed = Values.CurrentCueAngle.Value;
        Game.Drag("PowerBar/Grip", new(0, -300), 20);
        Assert.True(Shared.OngoingShot.Value);
        Game.Play(0.1);
        // A tenth of a second after the shot, the way from the old place to the new one shows the
        // direction in which the ball really went.
        Assert.Equal(aimed, DegreesTo(CueBall.Position, start), 0.1);
        Game.TakePicture("shot");

        Game.PlayUntil(static () => Shared.TurnPrepared.Value, 60);
        Cue cue = Loaded.All<Cue>()[0];
        Assert.True(cue.IsActiveAndEnabled);
        // Once the next turn is prepared, the cue must have followed the ball to where it came to
        // rest.
        Assert.Equal(CueBall.Position, new Vector2(cue.Transform.Position.X, cue.Transform.Position.Y));
    }

    /// <summary>Short and quick, they differ by their way alone: a hand trembles by two pixels, in a small window too.</summary>
    [Theory]
    [InlineData(1280, 2, true)]
    [InlineData(1280, 4.5f, false)]
    [InlineData(640, 2, true)]
    [InlineData(640, 4.5f, false)]
    public void ATapAimsAndADragNeverDoesThat(int width, float pixels, bool isTap)
    {
        Game.Host.Size = new(width, width * 9 / 16);
        Game.Play(1);
        float aimed = Values.CurrentCueAngle.Value;
        // Drags are measured in screen units, so the pixels are converted. The hand thus moves
        // equally many pixels in both windows, though not equally many units.
        Game.Drag("AimArea", new Vector2(0, -pixels) / Engine.Drawing.Screen.PixelsPerUnit);
        Game.Play(0.2);
        // The remainder takes the shorter way round: from 359 to 1 degree is 2, not 358. More than
        // 10 means that the cue swung to the pressed point.
        Assert.Equal(isTap, MathF.Abs(MathF.IEEERemainder(Values.CurrentCueAngle.Value - aimed, 360)) > 10);
    }

    /// <summary>
    /// The last two values give the direction in which a pull adds power. The horizontal bar is
    /// pulled towards the side on which it stands, the vertical one downwards on both sides.
    /// </summary>
    [Theory]
    [InlineData(PowerBarLocation.Left, PowerBarOrientation.Vertical, 0, -1)]
    [InlineData(PowerBarLocation.Right, PowerBarOrientation.Vertical, 0, -1)]
    [InlineData(PowerBarLocation.Left, PowerBarOrientation.Horizontal, -1, 0)]
    [InlineData(PowerBarLocation.Right, PowerBarOrientation.Horizontal, 1, 0)]
    public void ThePowerBarWorksInAllItsPlaces(PowerBarLocation location, PowerBarOrientation orientation, float x, float y)
    {
        Values.PowerBarLocation.Value = (int)location;
        Values.PowerBarOrientation.Value = (int)orientation;
        Game.Play(1);
        Vector2 pull = new(x, y);
        // Neither a pull as short as 15 nor one the wrong way may shoot.
        Game.Drag("PowerBar/Grip", pull * 15);
        Game.Drag("PowerBar/Grip", pull * -100);
        Assert.False(Shared.OngoingShot.Value);

        // Far longer than the bar, so the power must stop at the cue's full one instead of growing
        // with the distance.
        Game.Drag("PowerBar/Grip", pull * 2000);
        Assert.True(Shared.OngoingShot.Value);
        Assert.Equal(Shared.CurrentCueData.Value.CalculatedPower, CueBall.Velocity.Length(), 20f);
    }

    /// <summary>What ends a pull, an aim or a grip on the cue ball before the player lets go.</summary>
    public static TheoryData<string> Interruptions => ["menu", "sheet", "redo", "minimised", "other window"];

    /// <summary>
    /// The pull must end at the interruption itself, not when the button comes up, and must not
    /// come back as a shot later.
    /// </summary>
    [Theory]
    [MemberData(nameof(Interruptions))]
    public void AnInterruptedPullIsNoShot(string interruption)
    {
        Game.Play(1);
        Vector3 rest = PlayedGame.Find("PowerBar/Grip").Transform.Position;
        Game.Hold("PowerBar/Grip", new(0, -300));
        Interrupt(interruption);
        // Checked while the button is still held: the grip is back at its rest and the drag is
        // over.
        Assert.Equal((rest, false), (PlayedGame.Find("PowerBar/Grip").Transform.Position, Values.IsDraggingCueFrame.Value));
        Game.LetGo();
        Return(interruption);
        // A press after the return would bring out a shot that was merely put off. The full pull
        // below then shows that the bar still works.
        Game.Press("AimArea");
        Assert.False(Shared.OngoingShot.Value);

        Game.Drag("PowerBar/Grip", new(0, -300));
        Assert.True(Shared.OngoingShot.Value);
    }

    /// <summary>
    /// Two gestures are broken off in turn: first an aim by touch, then a move of the cue ball.
    /// </summary>
    [Theory]
    [MemberData(nameof(Interruptions))]
    public void AnInterruptedHandLeavesCueAndBallWhereTheyAre(string interruption)
    {
        Game.Play(1);
        Values.TapToAim.Value = true;
        float aimed = Values.CurrentCueAngle.Value;
        Game.Hold("AimArea");
        Interrupt(interruption);
        // The finger never moved, so letting go could pass for a tap and turn the cue; the angle
        // must stay exactly the same.
        Game.LetGo();
        Assert.Equal((aimed, false), (Values.CurrentCueAngle.Value, Values.IsMovingCue.Value));
        Return(interruption);

        // Puts the cue ball in hand, without which its grip could not move it.
        Library.Get<MoveCueBall>("MoveCueBall").Execute();
        Game.Play(0.2);
        Game.Hold("BallCue", new(-20, 20));
        // Read after the hold has moved the ball, since an interruption leaves it there and does
        // not take it back.
        Vector2 place = CueBall.Position;
        Interrupt(interruption);
        // The pointer moves on with the button still down, which would carry the ball along if the
        // grip had survived.
        Game.Host.Give(new(InputKind.PointerMove, Position: new(500, 300)));
        Game.Play(0.1);
        Assert.Equal((place, false), (CueBall.Position, Values.IsMovingCueBall.Value));
        Game.LetGo();
        Return(interruption);
    }

    [Fact]
    public void OnlyTheMainMouseButtonShoots()
    {
        Game.Play(1);
        Game.MouseButton = PointerButton.Secondary;
        Game.Drag("PowerBar/Grip", new(0, -300));
        Assert.False(Shared.OngoingShot.Value);

        // Pressed while the main one pulls, it changes nothing.
        Game.MouseButton = PointerButton.Primary;
        // Held, not dragged, so that the pull is still going on while the second button is
        // clicked.
        Game.Hold("PowerBar/Grip", new(0, -300));
        Game.MouseButton = PointerButton.Secondary;
        Game.Press("AimArea");
        Assert.True(Values.IsDraggingCueFrame.Value && !Shared.OngoingShot.Value);
        // Set back before letting go, so that it is the main button that is released and makes the
        // shot.
        Game.MouseButton = PointerButton.Primary;
        Game.LetGo();
        Assert.True(Shared.OngoingShot.Value);
    }

    [Fact]
    public void TheSpinIsSetOnTheBallsFace()
    {
        Game.Drag("SpinButton", new(0, 20)); // by a hand that moves on while it clicks
        Game.Play(0.5);
        // Far beyond the edge of the face, so the spin must be held to a length of 1, straight
        // down.
        Game.Drag("SpinFrame/FaceCenter", new(0, -500));
        Assert.Equal(0, Vector2.Distance(new(0, -1), Values.CueSpin.Value), 0.001);
        Game.Play(0.5);
        Assert.True(PlayedGame.Find("SpinFrame/Face") == null);

        Game.Press("SpinButton");
        Game.Play(0.5);
        // Escape must close the face alone. If it reached the table as well, the menu would open
        // and gameplay would lose the focus.
        Game.PressKey(Key.Escape);
        Game.Play(0.5);
        Assert.True(PlayedGame.Find("SpinFrame/Face") == null && StateIdentifiers.GameplayState.IsFocused);

        // Struck on its right, the ball leaves the cushion to the right of whoever shoots.
        CueBall.SpotAt(new(-40, -20));
        Shared.CurrentCue.Value.Prepare();
        // 270 degrees point down the table, towards negative Y, so the shooter's right is negative
        // X.
        Shared.CurrentCue.Value.TurnTo(270);
        Game.Press("SpinButton");
        Game.Play(0.5);
        Game.Drag("SpinFrame/FaceCenter", new(500, 0));
        Game.Play(0.5);
        Game.Drag("PowerBar/Grip", new(0, -150));
        // The ball starts with a negative Y velocity; once that turns positive, it has come back
        // from the cushion, and only then does the side spin show in X.
        Game.PlayUntil(static () => CueBall.Velocity.Y > 0);
        Assert.True(CueBall.Velocity.X < 0);
    }

    [Fact]
    public void ADoubleClickOnlyOpensAndClosesTheBallsFace()
    {
        float aimed = Values.CurrentCueAngle.Value;
        Game.Press("SpinButton");
        // The second click comes without a pause, and must not be taken by the opening face as a
        // choice of spin.
        Game.Press("SpinButton");
        Game.Play(0.5);
        Assert.Equal(Vector2.Zero, Values.CueSpin.Value);
        // Kept as a place, because the second click below is aimed at where the face was, even if
        // it is already closing.
        Vector2 face = PlayedGame.PlaceOf(PlayedGame.Find("SpinFrame/FaceCenter"));
        // No distance and no frames make it a plain click, with the next one right behind it. That
        // one must not fall through to the table and turn the cue.
        Game.Drag(face, Vector2.Zero, 0);
        Game.Drag(face, Vector2.Zero, 0);
        Game.Play(0.5);
        Assert.Equal((aimed, true), (Values.CurrentCueAngle.Value, PlayedGame.Find("SpinFrame/Face") == null));
    }

    /// <summary>Its length is what a cue's aim buys.</summary>
    [Fact]
    public void TheHitBallsLineReachesAsFarAsTheCueIsAccurate()
    {
        Ball target = PlayedMatch.Ball("Ball2");
        // Leaves 100 between the edges of the balls, if they are equally large; they are level, so
        // a shot along X hits full.
        CueBall.SpotAt(target.Position - new Vector2(100 + 2 * target.Radius, 0));
        Guideline.OnCueMoved(Vector2.UnitX);

        // A full hit from 100 away. The line's bounds are its width larger.
        float length = (Shared.CurrentCueData.Value.CalculatedAccuracy + 6) * 1.3f;
        // Being horizontal, the line has bounds as high as its own width, and longer than itself
        // by the same amount. Width minus height is therefore its length: with an accuracy of 34
        // it is 40 times 1.3, or 52, and its centre lies 26 beyond the target's.
        Engine.Drawing.Rectangle line = PlayedGame.Find("HitBallWay").GetComponent<AimLine>().WorldBounds;
        Assert.Equal(target.Position.X + length / 2, line.Center.X, 0.01);
        Assert.Equal(length, line.Width - line.Height, 0.01);
    }

    /// <summary>
    /// The boost must show at once in the line and in the accuracy, and be used up by a single
    /// shot, even a weak one.
    /// </summary>
    [Fact]
    public void AnAimBoostLastsForOneShot()
    {
        Game.Press("Ball2");
        AimLine extension = PlayedGame.Find("HitBallBoost").GetComponent<AimLine>();
        Assert.False(extension.Enabled);
        Library.Get<AimBoostCommand>("AimBoostCommand").Execute();
        CueData cue = MatchVariables.Instance.CurrentCueData.Value;
        Assert.True(extension.Enabled && cue.CalculatedAccuracy > 2 * cue.CalculatedAccuracyWithoutAimBoost);
        match.Shoot(Vector2.Zero, 0.1f);
        Assert.Equal(0, Values.CurrentAimBoost.Value);
    }

    /// <summary>A reward lets the guideline grow; nothing in the midst of that may leave it short or unseen for ever.</summary>
    [Theory]
    [InlineData("PowerBar/Grip")]
    [InlineData("BallCue")]
    public void TheGuidelineIsWholeAfterItWasInterrupted(string dragged)
    {
        // With the ball in hand, both rows have something to drag: one makes a shot, the other
        // only moves the ball.
        Library.Get<MoveCueBall>("MoveCueBall").Execute();
        (Values.CanShowBoostAnimation.Value, Values.GuideLengthMultiplier.Value) = (true, 0);
        // Hidden first, so that preparing the cue has to bring it in again from nothing.
        Guideline.SceneObject.SetActive(false);
        Shared.CurrentCue.Value.Prepare();
        Game.Play(0.6);
        // Proves that the drag comes in the middle of the fading; were it finished by now, the
        // test would show nothing.
        Assert.InRange(Guideline.GetComponent<AnimationOpacityCascader>().Alpha, 0.01f, 0.9f);
        Game.Drag(dragged, new(0, -60));
        // After a shot this waits for the next turn; a moved ball leaves the turn prepared.
        Game.PlayUntil(static () => Shared.TurnPrepared.Value, 60);
        Game.Play(0.2);
        Assert.Equal((1f, 1f), (Guideline.GetComponent<AnimationOpacityCascader>().Alpha, Values.GuideLengthMultiplier.Value));
    }

    [Fact]
    public void TheCueBallGoesWhereItMayLie()
    {
        Library.Get<MoveCueBall>("MoveCueBall").Execute();
        Game.Play(0.2);
        Ball other = PlayedMatch.Ball("Ball2");
        // The drag needs the way on the screen, so both places are projected before they are
        // subtracted.
        Vector3 way = Engine.Drawing.Camera.Main.WorldToScreen(other.Transform.Position) - Engine.Drawing.Camera.Main.WorldToScreen(CueBall.Transform.Position);
        Game.Drag("BallCue", new(way.X, way.Y));

        // Dropped right on top of another ball, the cue ball must end up touching it, not
        // overlapping.
        Assert.Equal(CueBall.Radius + other.Radius, Vector2.Distance(CueBall.Position, other.Position), 0.01);
        Assert.True(Shared.CurrentTable.Value.IsLegalSpot(CueBall, CueBall.Position));
        Cue cue = Loaded.All<Cue>()[0];
        Assert.True(cue.IsActiveAndEnabled);
        Assert.Equal(CueBall.Position, new Vector2(cue.Transform.Position.X, cue.Transform.Position.Y));
    }

    private void Interrupt(string how)
    {
        switch (how)
        {
            case "menu": Game.PressKey(Key.Escape); break;
            case "sheet": StandInSheet.Open<PageSheet>("PageSheet"); break;
            case "redo": Shared.BlockGameplayInput.Value = true; break;
            case "minimised": Game.SetPaused(true); break;
            case "other window": Game.SetFocused(false); break;
        }
        // One frame lets the game notice the interruption, as callers look at the result directly
        // afterwards.
        Game.Frame();
    }

    private void Return(string from)
    {
        switch (from)
        {
            // The menu first gets half a second to open, so that the second Escape closes it.
            case "menu": Game.Play(0.5); Game.PressKey(Key.Escape); break;
            case "sheet": Loaded.All<StandInSheet>()[0].Cancel(); break;
            case "redo": Shared.BlockGameplayInput.Value = false; break;
            case "minimised": Game.SetPaused(false); break;
            case "other window": Game.SetFocused(true); break;
        }
        Game.Play(0.5);
    }

    private static double DegreesTo(Vector2 point) => DegreesTo(point, CueBall.Position);

    /// <summary>
    /// Counted from 0 to 360, as the cue's angle is: straight down gives -90 from the arc tangent,
    /// and so 270.
    /// </summary>
    private static double DegreesTo(Vector2 point, Vector2 from)
    {
        double degrees = Math.Atan2(point.Y - from.Y, point.X - from.X) * 180 / Math.PI;
        return degrees < 0 ? degrees + 360 : degrees;
    }
}
