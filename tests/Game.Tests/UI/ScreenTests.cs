/*
 * Checks that panels and cameras adapt to the size of the screen and to the insets of its safe
 * area. The tests change Size and Insets on the run's host, which are in pixels, and compare the
 * results in units of the canvas or the world. Panels follow a change in the next frame; the
 * camera test sets the host up first and reads the camera straight after instantiating it.
 */
using System.Numerics;
using Engine.Content;
using Engine.Drawing;
using Engine.Interface;
using Engine.Objects;
using Engine.Tests.Interface;
using Xunit;

namespace Game.Tests.UI;

public sealed class ScreenTests : IDisposable
{
    private readonly InterfaceRun run = new(
        ("templates/Panel.json", """{ "anchor": "stretch", "SafeArea": {} }"""),
        ("templates/Notch.json", """{ "size": [9, 9], "KVSafeAreaAdapter": { "changeActive": true, "activateOnSafeArea": true } }"""),
        ("templates/Eye.json", """{ "Camera": { "orthographicSize": 5 }, "CameraScaler": { "targetResolution": [16, 9] } }"""),
        ("templates/SafeEye.json", """{ "Camera": { "orthographicSize": 5 }, "CameraScaler": { "targetResolution": [16, 9], "useSafeArea": true } }"""));

    [Fact]
    public void APanelKeepsOutOfNotchesAndTellsOfThem()
    {
        UIRect panel = (UIRect)Show("Panel", run.Canvas.Transform).Transform;
        SceneObject notch = Show("Notch", run.Canvas.Transform);
        run.Frame();
        Assert.Equal((new Vector2(1920, 1080), false), (panel.Size, notch.IsActive));

        run.Host.Insets = new(Left: 48, Top: 54, Right: 0, Bottom: 27); // two units to a pixel; above and below half of it will do
        run.Frame();
        // Left, 48 pixels are 96 units: 1920 - 96 = 1824. Above, 54 pixels are 108 units, of which
        // half count, so 54; below, 27 in the same way.
        Assert.Equal((new Vector2(1824, 1080 - 54 - 27), true), (Vector2.Round(panel.Size), notch.IsActive));
        Assert.Equal(new(96, 27), Vector2.Round(panel.AnchorMin * Screen.Size));

        // A size of zero gives no scale to work with, and the panel must still return to the full
        // canvas.
        run.Host.Size = Vector2.Zero; // minimised
        run.Host.Insets = default;
        run.Frame();
        Assert.Equal((new Vector2(1920, 1080), false), (panel.Size, notch.IsActive));
    }

    /// <summary>
    /// The target is 16:9. A wider screen keeps the height at 5, while 960 by 720 needs 5 * (16/9)
    /// / (4/3) = 6.67 to keep the width. With a tenth hidden, the width must fit into 0.9 of the
    /// screen.
    /// </summary>
    [Theory]
    [InlineData("Eye", 960, 540, 5, 0)]
    [InlineData("Eye", 1280, 540, 5, 0)]
    [InlineData("Eye", 960, 720, 5 * 4 / 3f, 0)]
    [InlineData("SafeEye", 960, 540, 5 / 0.9f, -0.493827f)] // a tenth of the width is hidden at the left
    public void ACameraShowsAllThatItWasSetUpFor(string template, float width, float height, float size, float x)
    {
        run.Host.Size = new(width, height);
        // Set for each case, so Eye also shows that without useSafeArea the inset is ignored.
        run.Host.Insets = new(width / 10, 0, 0, 0);
        Camera camera = Show(template, null).GetComponent<Camera>();
        Assert.Equal(size, camera.OrthographicSize, 0.001f);
        // The view is 2 * 5.556 * 16/9 = 19.75 wide, and the camera moves left by half of the
        // hidden tenth, 0.988. The parameter x holds half of that.
        Assert.Equal(x * 2, camera.Transform.Position.X, 0.001f);
    }

    public void Dispose() => run.Dispose();

    private static SceneObject Show(string template, Transform parent) => EngineObject.Instantiate(Templates.Get(template), parent);
}
