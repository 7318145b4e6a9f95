/*
 * Checks the way from world to screen and back, the size of the screen layout, and what lies on
 * top when cameras and sprites overlap. Each test sets the size of the host window first, since
 * the screen units and the camera's width follow from it. The last test draws a real picture and
 * reads single pixels.
 */
using System.Numerics;
using Engine.Drawing;
using Engine.Objects;
using SkiaSharp;
using Xunit;

namespace Engine.Tests.Drawing;

public class CameraTests
{
    /// <summary>
    /// Layers are a bit mask, and -1 has all bits set, so the camera sees all layers by default.
    /// </summary>
    private static Camera AddCamera(float depth = 0, int layers = -1)
    {
        Camera camera = new SceneObject("Camera").AddComponent<Camera>();
        camera.Depth = depth;
        camera.LayerMask = layers;
        return camera;
    }

    [Fact]
    public void PointsFindTheirWayBetweenWorldAndScreen()
    {
        using TestRun run = new();
        run.Host.Size = new(1280, 720);
        Camera camera = AddCamera();
        // Half the visible height is 5.4, so 10.8 units fill 1080 and one unit is 100 on the
        // screen. Half the width is 5.4 * 16 / 9 = 9.6.
        camera.OrthographicSize = 5.4f;
        camera.Transform.Position = new(10, 20, -10);
        Assert.Equal(new Vector3(960, 540, 10), camera.WorldToScreen(new(10, 20, 0)));
        Assert.Equal(new Vector3(1060, 540, 0), camera.WorldToScreen(new(11, 20, -10)), Near);
        Assert.Equal(new Vector3(10 - 9.6f, 20 - 5.4f, -9.7f), camera.ViewportToWorld(Vector2.Zero), Near);
        // -1 lies one and a half screen widths left of the centre, which is three times 9.6.
        // Points without a depth of their own land 0.3 before the camera.
        Assert.Equal(new Vector3(10 - 9.6f * 3, 20, -9.7f), camera.ViewportToWorld(new(-1, 0.5f)), Near);

        camera.Viewport = new(0.5f, 0, 0.5f, 1);
        camera.Transform.LocalAngle = 30;
        Vector3 world = new(12, 18, 3);
        // With half a viewport and a turned camera only the way there and back is compared, so
        // both directions must take these into account.
        Assert.Equal(world, camera.ScreenToWorld(camera.WorldToScreen(world)), Near);
        Vector3 viewport = camera.WorldToViewport(camera.Transform.Position);
        Assert.Equal(new Vector3(0.5f, 0.5f, 0), viewport, Near);
    }

    [Theory]
    [InlineData(1280, 720, 1920, 1080)]
    [InlineData(1000, 1000, 1920, 1920)]
    [InlineData(2560, 1080, 2560, 1080)]
    public void TheScreenIsNeverSmallerThanItsLayout(int width, int height, float unitsWide, float unitsHigh)
    {
        using TestRun run = new();
        run.Host.Size = new(width, height);
        // The layout grows on one side to fit the shape of the window but stays at least 1920 by
        // 1080: a square window of 1000 gives 1920 by 1920.
        Assert.Equal(new Vector2(unitsWide, unitsHigh), Screen.Size);
        // A window without a size must leave the last layout in place, and the conversions must
        // still work.
        run.Host.Size = Vector2.Zero;
        Assert.Equal(new Vector2(unitsWide, unitsHigh), Screen.Size);
        Assert.Equal(new Vector2(5, 7), Screen.FromPixels(Screen.ToPixels(new(5, 7))), (a, b) => (a - b).Length() < 1e-3f);
    }

    [Fact]
    public void CamerasSortingOrderAndDepthDecideWhatLiesOnTop()
    {
        using TestRun run = new();
        run.Host.Size = new(100, 100);
        Texture texture = Texture.FromPixels(1, 1, [Color32.White]);
        SpriteRenderer Add(Color color, int order, float z, float x, int layer = 0)
        {
            SpriteRenderer renderer = new SceneObject("Sprite") { Layer = layer }.AddComponent<SpriteRenderer>();
            renderer.Sprite = new(texture);
            renderer.Size = new(4, 4);
            (renderer.Color, renderer.SortingOrder) = (color, order);
            renderer.Transform.Position = new(x, 0, z);
            return renderer;
        }
        Color red = new(1, 0, 0), green = new(0, 1, 0), blue = new(0, 0, 1);
        // On the left the orders are equal and the smaller z wins, so red covers green. On the
        // right green has the higher order and wins in spite of its z.
        Add(red, 0, -1, -2.5f);
        Add(green, 0, 1, -2.5f);
        Add(red, 0, -1, 2.5f);
        Add(green, 1, 1, 2.5f);
        Add(blue, 0, 0, 0, layer: 3).Size = new(1, 10);
        // This camera is made first but has the greater depth, so it draws second. It clears no
        // colour, so its blue strip lies over the other camera's picture.
        Camera over = AddCamera(1, 1 << 3);
        over.Clear = CameraClear.DepthOnly;
        AddCamera(0, 1).Background = new(1, 1, 1);

        using SKBitmap picture = SKBitmap.Decode(run.Picture());
        Assert.Equal([SKColors.Red, SKColors.Lime, SKColors.Blue, SKColors.White],
            [picture.GetPixel(25, 50), picture.GetPixel(75, 50), picture.GetPixel(50, 50), picture.GetPixel(25, 10)]);
    }

    private static bool Near(Vector3 a, Vector3 b) => (a - b).Length() < 1e-3f;
}
