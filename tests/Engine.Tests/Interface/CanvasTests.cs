/*
 * Checks canvases as they are seen and pressed: placed before a camera, nested, faded by groups,
 * pierced by masks and scaled to the screen. Each test gets its own InterfaceRun, builds rects and
 * components under its canvas, and then reads colours with At or counts clicks. Points are given
 * in units of a 1920 × 1080 screen whose middle is (960, 540).
 */
using System.Numerics;
using Engine.Drawing;
using Engine.Interface;
using Engine.Objects;
using SkiaSharp;
using Xunit;

namespace Engine.Tests.Interface;

public sealed class CanvasTests : IDisposable
{
    private readonly InterfaceRun run = new();

    public void Dispose() => run.Dispose();

    [Fact]
    public void ACanvasInTheWorldFillsWhatItsCameraSees()
    {
        Camera camera = new SceneObject("Camera").AddComponent<Camera>();
        camera.OrthographicSize = 5;
        run.Canvas.Camera = camera;
        run.Canvas.Mode = CanvasMode.Camera;
        UIRect button = run.Add(x: 540);
        button.SceneObject.AddComponent<Image>();
        int clicks = 0;
        button.SceneObject.AddComponent<Button>().OnClick.Add(() => clicks++);
        camera.Transform.Position = new(20, 10, -10);
        run.Frame();
        // The camera sees 2 × 5 = 10 world units over 1080 canvas units, so 540 of them are 5, and
        // 20 + 5 = 25. The canvas hangs 100 units before the camera, at -10 + 100 = 90.
        Assert.Equal(new Vector3(25, 10, 90), Round(button.Position));
        // On the screen the button's middle is at 960 + 540 = 1500. It is 100 wide and ends at
        // 1550, so 1600 shows the background.
        run.Click(1500, 540);
        Assert.Equal(1, clicks);
        Assert.InRange(At(1500, 540).Red, 200, 255);
        Assert.Equal(SKColors.Black, At(1600, 540));
    }

    [Fact]
    public void InnerCanvasesCanBeSwitchedOffAndSortedOnTheirOwn()
    {
        AddImage(run.Canvas.Transform, Color.White);
        UIRect below = InterfaceRun.Add(run.Canvas.Transform);
        // As first sibling the red image is drawn before the white one and hidden by it, until its
        // own canvas is sorted higher.
        below.SetAsFirstSibling();
        AddImage(below, new(1, 0, 0));
        Canvas inner = below.SceneObject.AddComponent<Canvas>();
        run.Frame();
        Assert.Equal(SKColors.White, At(960, 540));
        inner.OverrideSorting = true;
        inner.SortingOrder = 1;
        Assert.Equal(SKColors.Red, At(960, 540));
        inner.Enabled = false;
        Assert.Equal(SKColors.White, At(960, 540));
    }

    [Fact]
    public void GroupsFadeAndShutWhatTheyHold()
    {
        UIRect panel = run.Add();
        CanvasGroup group = panel.SceneObject.AddComponent<CanvasGroup>();
        Graphic image = AddImage(panel, Color.White);
        Button button = image.SceneObject.AddComponent<Button>();
        group.Alpha = 0.5f;
        // White at half alpha over black gives about 128.
        Assert.Equal(128, At(960, 540).Red, 2.0);
        group.Interactable = false;
        // The group shuts the button without changing its state from Normal.
        Assert.Equal((false, SelectionState.Normal), (button.IsUsable, button.State));
        // A group on the button itself cuts it off from the panel's group, which stays shut.
        button.SceneObject.AddComponent<CanvasGroup>().IgnoreParentGroups = true;
        Assert.True(button.IsUsable);
    }

    [Fact]
    public void AHoleLetsTheScreenAndItsPressesThrough()
    {
        Graphic behind = AddImage(run.Canvas.Transform, Color.White);
        int clicks = 0;
        behind.SceneObject.AddComponent<Button>().OnClick.Add(() => clicks++);
        UIRect hole = run.Add(width: 50, height: 50);
        hole.SceneObject.AddComponent<Image>().Sprite = new(Texture.FromPixels(1, 1, [Color32.White]));
        Mask mask = hole.SceneObject.AddComponent<Mask>();
        (mask.IsHole, mask.ShowGraphic) = (true, false);
        AddImage(hole, Color.Black).UIRect.Size = new(2000, 2000);
        // The hole is 50 wide and spans 935 to 985, so 960 looks through it, while 1000 meets the
        // black image, which also catches the press there.
        Assert.Equal((SKColors.White, SKColors.Black), (At(960, 540), At(1000, 540)));
        run.Click(1000, 540);
        Assert.Equal(0, clicks);
        run.Click(960, 540);
        Assert.Equal(1, clicks);
    }

    [Fact]
    public void DrawsWorldSpritesWhereTheyHang()
    {
        SpriteRenderer sprite = run.Add().SceneObject.AddComponent<SpriteRenderer>();
        // One pixel makes one unit here, pivoted at its middle, so a scale of 50 covers 50 units
        // around the centre.
        sprite.Sprite = new(Texture.FromPixels(1, 1, [Color32.White]), new(0, 0, 1, 1), new(0.5f), 1);
        sprite.Transform.LocalScale = new(50);
        Assert.Equal(SKColors.White, At(960, 540));
        AddImage(run.Canvas.Transform, new(1, 0, 0));
        Assert.Equal(SKColors.Red, At(960, 540));
    }

    [Fact]
    public void AScalerFitsItsReferenceIntoTheScreen()
    {
        CanvasScaler scaler = run.Canvas.SceneObject.AddComponent<CanvasScaler>();
        scaler.ReferenceResolution = new(960, 1080);
        run.Frame();
        // Width would allow a scale of 1920 / 960 = 2 and height 1080 / 1080 = 1; the smaller is
        // taken so that the whole reference fits.
        Assert.Equal(new Vector2(1920, 1080), run.Canvas.UIRect.Size);
        scaler.Match = ScaleMatch.WidthOrHeight;
        run.Frame();
        // Matching by width alone gives the scale 2, and the canvas shrinks to half the screen's
        // units.
        Assert.Equal((2, new Vector2(960, 540)), (run.Canvas.ScaleFactor, run.Canvas.UIRect.Size));
        scaler.MatchWidthOrHeight = 0.5f;
        run.Frame();
        // Halfway between width and height is the geometric mean, √(2 × 1).
        Assert.Equal(MathF.Sqrt(2), run.Canvas.ScaleFactor, 0.0001f);
    }

    private static Graphic AddImage(Transform parent, Color color)
    {
        Image image = InterfaceRun.Add(parent).SceneObject.AddComponent<Image>();
        image.Color = color;
        return image;
    }

    private SKColor At(int x, int y)
    {
        using SKBitmap picture = SKBitmap.Decode(run.Picture());
        // The picture has half as many pixels as the screen has units, and its rows run downwards,
        // so (960, 540) is pixel (480, 270).
        return picture.GetPixel(x / 2, (1080 - y) / 2);
    }

    private static Vector3 Round(Vector3 point) => new(MathF.Round(point.X, 3), MathF.Round(point.Y, 3), MathF.Round(point.Z, 3));
}
