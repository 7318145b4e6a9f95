/*
 * Moves the map by hand, wheel and button and checks where the view ends up, whether the strip
 * fills windows of odd shapes, and how often a resting map allocates. The tests share one game
 * that starts at level 2 and already stands on the map when a test begins. AssertWhole draws a
 * frame over a glaring background and searches the picture for it.
 */
using System.Numerics;
using Engine.Drawing;
using Engine.Hosting;
using Engine.Objects;
using SkiaSharp;
using Xunit;
using static Game.Tests.Map.PlayedMap;

namespace Game.Tests.Map;

/// <summary>The strip under the player's hand, in windows of any shape.</summary>
public sealed class ScrollingTests : IDisposable
{
    private const float StripWidth = 5760;

    private readonly PlayedGame game = new PlayedGame().StartAt(2);

    public ScrollingTests() => game.PlayToMap();

    public void Dispose() => game.Dispose();

    [Fact]
    public void TheMapFollowsTheHandCoastsAndGivesAtItsEnds()
    {
        game.Drag("Hold", new(-500, 0));
        Assert.InRange(View.ViewLeft, 500, 700);
        game.Play(0.3);
        Assert.InRange(View.ViewLeft, 1500, 3000);
        game.Press("Hold"); // a tap stops it, and leaves it free to coast again
        float stopped = View.ViewLeft;
        game.Play(0.2);
        Assert.Equal(stopped, View.ViewLeft);
        game.Host.Give(new(InputKind.Scroll, Scroll: new(0, -2)));
        game.Play(0.1);
        // Two steps of the wheel move the view by 180, or 90 a step.
        Assert.Equal(stopped + 180, View.ViewLeft, 0.01);

        game.Press("BackToPin");
        game.Play(1.6);
        Assert.Equal((0, true), (View.ViewLeft, Saga.IsPlayerPinVisible));
        Assert.Null(PlayedGame.Find("BackToPin"));

        game.Hold("Hold");
        game.Host.Give(new(InputKind.PointerMove, 0, Screen.ToPixels(PlayedGame.PlaceOf(PlayedGame.Find("Hold")) + new Vector2(1920, 0))));
        game.Play(0.2);
        // The strip resists beyond its end: a pull of 1920 moves the view only 0.355 of that,
        // about 682 to the left of its start.
        Assert.Equal(-0.355 * 1920, View.ViewLeft, 2.0);
        AssertWhole();
        // The same pointer must be let go before the view can spring back to 0.
        game.Host.Give(new(InputKind.PointerUp, 0, new(1279, 360)));
        game.Play(1.5);
        Assert.Equal(0, View.ViewLeft, 0.1);
    }

    [Fact]
    public void TheMapIsWholeThereAndBackWhileTheWindowChanges()
    {
        Vector2[] windows = [new(640, 360), new(200, 500), new(1000, 150), new(333, 251)];
        HashSet<float> heights = [];
        foreach (float goal in new[] { StripWidth, 0 })
        {
            // The scroll takes one second, and the eight steps of 0.125 below cover just that, so
            // the window changes shape all along the way.
            View.ScrollTo(goal, 1);
            for (int step = 0; step < 8; step++)
            {
                game.Host.Size = windows[step % windows.Length];
                // Drawn before time goes on, so this frame is the first after the change of size.
                AssertWhole();
                game.Play(0.125);
                heights.Add(Camera.Main.Transform.Position.Y);
            }
        }
        // The camera's height has to vary with the windows, or the loop would not have tested
        // different framings.
        Assert.InRange(heights.Max() - heights.Min(), 40, 120);

        game.Host.Size = windows[0];
        View.ScrollInstantlyTo(StripWidth);
        game.Play(0.1);
        Assert.Equal("Saltmere", City);
        // Far from the start, the launcher and the slices there are unloaded. The button has to
        // bring them back before level 2 can be pressed.
        Assert.Null(Stop(1));
        Assert.DoesNotContain(Loaded.All<SceneObject>(), static slice => slice.Name.StartsWith("Tour1_0"));
        game.Press("BackToPin");
        game.Play(1.6);
        game.PressLevel(2);
        Assert.True(IsCardOpen);
    }

    [Fact]
    public void AtRestTheMapMakesNoGarbage()
    {
        using SKSurface surface = SKSurface.Create(new SKImageInfo(640, 360));
        game.Host.Size = new(640, 360);
        game.Press("Hold"); // the pointer rests on it too
        View.ScrollInstantlyTo(1800); // the ship's smoke, the fog, a gate, and the pin on the level to play
        game.Play(4);
        // These frames let caches and first-time work settle before allocations are counted.
        for (int frame = 0; frame < 30; frame++) game.Frame(0.1, surface.Canvas);

        int framesWithGarbage = 0;
        for (int frame = 0; frame < 100; frame++)
        {
            // Only this thread's allocations are counted, so work on other threads does not
            // disturb the result.
            long before = GC.GetAllocatedBytesForCurrentThread();
            game.Frame(0.1, surface.Canvas);
            if (GC.GetAllocatedBytesForCurrentThread() > before) framesWithGarbage++;
        }
        Assert.InRange(framesWithGarbage, 0, 5); // a worker may report back, or a cloud be drawn anew where it turns
    }

    /// <summary>Nothing shows of what lies behind the strip.</summary>
    private void AssertWhole()
    {
        // Magenta would shine through a hole in the strip. The test below finds it even when
        // blended: (255, 0, 255) counts because 0 is less than 215, while white does not because
        // its green equals its blue.
        Camera.Main.Background = new(1, 0, 1);
        using SKBitmap picture = new((int)game.Host.Size.X, (int)game.Host.Size.Y);
        using SKCanvas canvas = new(picture);
        game.Frame(canvas: canvas);
        Assert.DoesNotContain(picture.Pixels, static pixel => pixel is { Red: > 150, Blue: > 200 } && pixel.Green < pixel.Blue - 40);
    }
}
