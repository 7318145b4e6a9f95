/*
 * Draws sliced and shiny images and checks single pixels of the result. Show places a template on
 * the canvas, and Draw decodes the run's picture into a bitmap. The canvas is 1920 by 1080 units
 * and the picture half that in pixels, so a position in units is halved and counted from the
 * picture's centre at (480, 270).
 */
using Engine.Content;
using Engine.Drawing;
using Engine.Objects;
using Engine.Tests.Interface;
using Game.UI.Images;
using SkiaSharp;
using Xunit;

namespace Game.Tests.UI;

public sealed class ImageTests : IDisposable
{
    private readonly InterfaceRun run = new(
        ("pictures/white.svg", """
            <svg xmlns="http://www.w3.org/2000/svg" width="90" height="90" viewBox="0 0 90 90"><rect width="90" height="90" fill="#FFFFFF"/></svg>
            """),
        ("pictures/pictures.json", """{ "borders": { "white": [30, 30, 30, 30] } }"""),
        ("assets/colours.json", """
            [
              { "type": "KVGradientSlicedImageColors", "name": "Dusk", "fillTopColor": "#FF0000", "fillBottomColor": "#0000FF" },
              { "type": "Material", "name": "Shine", "shader": "Shine" }
            ]
            """),
        ("templates/Plate.json", """{ "size": [200, 200], "KVGradientSlicedImage": { "sprite": "white" } }"""),
        ("templates/Shiny.json", """
            { "size": [200, 200], "KVShinySlicedImage": { "sprite": "white", "color": "#000000" },
              "KVShinyMaterialManipulator": { "shinyMaterial": "@Shine", "graphics": ["#Shiny"],
                "animation": { "playOnActivate": false, "ease": "Linear", "initShinyTime": 0, "finalShinyTime": 1 } } }
            """));

    [Fact]
    public void AGradientRunsFromTopToBottomInTheColoursOfItsSkin()
    {
        KVGradientSlicedImage plate = Show("Plate", 0).GetComponent<KVGradientSlicedImage>();
        // Without a skin the ends are magenta and cyan. Those differ from the skin's colours in
        // every channel that is compared after it, except red at the top and blue at the bottom.
        using (SKBitmap unskinned = Draw()) Assert.Equal((new SKColor(255, 0, 255), new SKColor(0, 255, 255)), Ends(unskinned));

        plate.Skin = Library.Get<KVGradientSlicedImageColors>("Dusk");
        using SKBitmap skinned = Draw();
        Assert.Equal((new SKColor(255, 0, 0), new SKColor(0, 0, 255)), Ends(skinned));
        // Halfway down, red has fallen from 255 to about 127, which shows a gradient and not two
        // flat halves.
        Assert.InRange(skinned.GetPixel(480, 270).Red, 120, 135);

        // The plate is 200 units high, so 100 pixels, and reaches from row 220 to row 320. Rows
        // 221 and 318 lie just inside it.
        static (SKColor, SKColor) Ends(SKBitmap picture) => (Near(picture.GetPixel(480, 221)), Near(picture.GetPixel(480, 318)));
        static SKColor Near(SKColor color) => new(Whole(color.Red), Whole(color.Green), Whole(color.Blue));
        // A row just inside the edge is already slightly mixed, about 251 in place of 255. Only
        // values close to an end are rounded, so a really different colour still fails.
        static byte Whole(byte channel) => channel > 245 ? (byte)255 : channel < 10 ? (byte)0 : channel;
    }

    [Fact]
    public void AShineCrossesOnlyItsOwnGraphics()
    {
        // An offset of -200 units puts this plate's centre at pixel 480 - 100 = 380, and the other
        // plate's at 580.
        SceneObject shining = Show("Shiny", -200);
        Show("Shiny", 200);
        shining.GetComponent<KVShinyMaterialManipulator>().Animate();
        run.Frames(31);
        using SKBitmap picture = Draw();
        // Both plates are black, so red can come only from the shine. Pixel 340 is on the same
        // plate but away from the band, and 580 is on the plate that names the same material and
        // must stay dark.
        Assert.InRange(picture.GetPixel(380, 270).Red, 100, 255);
        Assert.Equal((0, 0), (picture.GetPixel(340, 270).Red, picture.GetPixel(580, 270).Red));
    }

    [Fact]
    public void PicturesInOneFrameShareItsShine()
    {
        SceneObject frame = SceneObject.CreateWith<Engine.Interface.UIRect>("Frame", run.Canvas.Transform);
        // The picture is 50 units wide and its centre lies 25 right of the frame's, so it covers
        // pixels 480 to 505.
        KVShinyImage right = InterfaceRun.Add(frame.Transform, "Right", 25, 0, 50, 100).SceneObject.AddComponent<KVShinyImage>();
        right.Sprite = Pictures.Get("white");
        right.ShineReferenceFrame = (Engine.Interface.UIRect)frame.Transform;
        right.Color = Color.Black;
        Material shine = new(MaterialShader.Shine);
        shine.SetFloat(Material.PropertyId("_ShinyTime"), 0.75f);
        right.Material = shine;
        using SKBitmap picture = Draw();
        // Measured on the picture alone, 0.75 would fall near pixel 499 instead of 492.
        Assert.InRange(picture.GetPixel(492, 270).Red, 100, 255); // the middle of the right half lies at three quarters
        Assert.Equal(0, picture.GetPixel(481, 270).Red);
    }

    public void Dispose() => run.Dispose();

    private SceneObject Show(string template, float x)
    {
        SceneObject shown = EngineObject.Instantiate(Templates.Get(template), run.Canvas.Transform);
        shown.Transform.LocalPosition = new(x, 0, 0);
        return shown;
    }

    /// <summary>
    /// The caller owns the bitmap and disposes it.
    /// </summary>
    private SKBitmap Draw() => SKBitmap.Decode(run.Picture());
}
