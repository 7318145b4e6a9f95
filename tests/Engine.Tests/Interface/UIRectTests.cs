/*
 * Checks the geometry of UIRect: how anchors and offsets give a size, how local, anchored and
 * world positions agree, and how the canvas fits its window. The geometry tests read their results
 * straight after setting them, without a frame; the size notice and the window's size take effect
 * through run.Frame(). The canvas is 1920 by 1080 units with its origin at the lower left, and
 * rectangles from run.Add are anchored to its middle.
 */
using System.Numerics;
using Engine.Interface;
using Engine.Objects;
using Xunit;

namespace Engine.Tests.Interface;

public sealed class UIRectTests : IDisposable
{
    private readonly InterfaceRun run = new();

    public void Dispose() => run.Dispose();

    [Fact]
    public void FollowsItsAnchors()
    {
        UIRect panel = run.Add(width: 400, height: 300);
        UIRect rect = InterfaceRun.Add(panel);
        rect.AnchorMin = new(0, 0.5f);
        rect.AnchorMax = new(1, 1);
        rect.OffsetMin = new(10, 20);
        rect.OffsetMax = new(-30, -40);
        // The anchors span the full width and upper half of the panel, 400 by 150. The offsets
        // take 10 and 30 from the sides and 20 and 40 from bottom and top, leaving 360 by 90.
        Assert.Equal(new(360, 90), rect.Size);

        panel.Size = new(800, 500);
        Assert.Equal(new(760, 190), rect.Size);
        // The canvas lies over everything, so world units are screen units: the panel's middle is the screen's.
        Vector3[] corners = new Vector3[4];
        rect.GetWorldCorners(corners);
        // The order is lower left, upper left, upper right, lower right. The panel's left side is
        // at 960 - 400 = 560, so the rect begins at 570; its anchors begin at the middle, 540, so
        // its bottom is at 560.
        Assert.Equal([new(570, 560, 0), new(570, 750, 0), new(1330, 750, 0), new(1330, 560, 0)], corners);
    }

    [Fact]
    public void TakesLocalAndWorldPlacementsInAnyMix()
    {
        UIRect panel = run.Add(x: 100, y: 50, width: 400, height: 300);
        panel.LocalScale = new(2);
        UIRect rect = InterfaceRun.Add(panel);
        rect.AnchorMin = rect.AnchorMax = new(0, 0);
        rect.Position = new(1060, 590, 0);
        // The world position is the panel's middle. Seen from the anchor in the panel's lower left
        // corner that is half of 400 by 300; the panel's scale of 2 does not enter into it.
        Assert.Equal(new(200, 150), rect.AnchoredPosition);
        rect.LocalPosition = new(-200, -150, 3);
        Assert.Equal(Vector2.Zero, rect.AnchoredPosition);
        Assert.Equal(3, rect.LocalPosition.Z);

        rect.SetParent(run.Canvas.Transform);
        // The panel's scale doubles the local offset: 1060 - 2 * 200 = 660, 590 - 2 * 150 = 290,
        // and 3 becomes 6. The new parent is unscaled, so the scale of 2 passes to the rect
        // itself.
        Assert.Equal(new Vector3(660, 290, 6), rect.Position);
        Assert.Equal(new Vector3(2), rect.LocalScale);
    }

    [Fact]
    public void CopiesKeepTheirPlace()
    {
        UIRect rect = run.Add(x: 10, y: 20, width: 30, height: 40);
        // Uneven anchors and an off-centre pivot make sure that a copy which lost either of them
        // would differ in size or place.
        rect.AnchorMin = new(0, 0);
        rect.Pivot = new(1, 0);
        UIRect copy = (UIRect)EngineObject.Instantiate(rect.SceneObject, run.Canvas.Transform).Transform;
        Assert.Equal(rect.Rect, copy.Rect);
        Assert.Equal(rect.Position, copy.Position);
    }

    [Fact]
    public void TellsOfANewSizeOnceAFrame()
    {
        UIRect panel = run.Add();
        UIRect rect = InterfaceRun.Add(panel);
        rect.Stretch();
        // Lets the first layout settle before the handler is added, so that it is not counted.
        run.Frame();
        int told = 0;
        rect.Resized += () => told++;
        panel.Size = new(200, 100);
        panel.Size = new(300, 100);
        run.Frame();
        panel.AnchoredPosition = new(5, 5);
        run.Frame();
        // Two new sizes within one frame are told once, and moving the panel without resizing it
        // is not told.
        Assert.Equal(1, told);
    }

    [Theory]
    [InlineData(1280, 720, 1920, 1080)]
    [InlineData(3000, 1080, 3000, 1080)]
    [InlineData(720, 1280, 1920, 3413.3333f)]
    [InlineData(1, 1, 1920, 1920)]
    [InlineData(0, 0, 1920, 1080)]
    public void FillsAWindowOfAnySize(int width, int height, float unitsWide, float unitsHigh)
    {
        run.Frame();
        run.Host.Size = new(width, height);
        run.Frame();
        // The canvas divides the window by the smaller of width / 1920 and height / 1080, so it
        // never has fewer units than that either way. For 720 by 1280 this is 0.375, giving 1920
        // by 3413.33. An empty window leaves the size at 1920 by 1080.
        Assert.Equal(unitsWide, run.Canvas.UIRect.Width, 0.01f);
        Assert.Equal(unitsHigh, run.Canvas.UIRect.Height, 0.01f);
    }
}
