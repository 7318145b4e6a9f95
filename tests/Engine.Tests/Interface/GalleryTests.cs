/*
 * Draws a gallery of interface elements from templates and checks that it leaves marks, reports no
 * errors and keeps finite positions at extreme window sizes. GalleryFiles turns the JSON beside
 * the tests into template files for the run, and Open then adds the content folder, instantiates
 * the gallery and fills its list. Both tests begin with these two steps. ShowsSomething reads the
 * finished picture to judge a single graphic.
 */
using System.Text.Json;
using System.Text.Json.Nodes;
using Engine.Content;
using Engine.Interface;
using Engine.Objects;
using SkiaSharp;
using Xunit;

namespace Engine.Tests.Interface;

/// <summary>Draws every interface element, and leaves the picture in artifacts/gallery.png to be looked at.</summary>
public class GalleryTests
{
    [Fact]
    public void ShowsEveryElement()
    {
        using InterfaceRun run = new([.. GalleryFiles()]);
        SceneObject gallery = Open(run);
        run.Frames(10);
        byte[] picture = run.Picture();
        string folder = Path.Combine(TestRun.Repository, "artifacts");
        Directory.CreateDirectory(folder);
        // Written before the assertions, so a failing test still leaves its picture to look at.
        File.WriteAllBytes(Path.Combine(folder, "gallery.png"), picture);

        Assert.Empty(run.Errors);
        Assert.Empty(ContentMistakes.All);
        using SKBitmap pixels = SKBitmap.Decode(picture);
        Assert.Equal(new SKColor(0xE7, 0x9F, 0x78), pixels.GetPixel(5, 5));
        foreach (Graphic graphic in gallery.GetComponentsInChildren<Label>())
            Assert.True(ShowsSomething(pixels, graphic), $"{graphic.Name} ({graphic.Transform.Parent.Name}) left no mark.");
    }

    [Fact]
    public void StandsAtEveryWindowSize()
    {
        using InterfaceRun run = new([.. GalleryFiles()]);
        SceneObject gallery = Open(run);
        foreach ((int width, int height) in new[] { (0, 0), (1, 1), (1, 3000), (4000, 1), (0, 500), (1280, 720) })
        {
            // The host gets the size as it is, even zero, while the surface below needs at least
            // one pixel each way to exist.
            run.Host.Size = new(width, height);
            using SKSurface surface = SKSurface.Create(new SKImageInfo(Math.Max(1, width), Math.Max(1, height)));
            for (int i = 0; i < 3; i++) run.Frame(surface.Canvas);
            run.Click(width / 2f, height / 2f);
            // One coordinate that is infinite or not a number spoils the sum of both lengths, so a
            // single check covers position and size.
            foreach (Graphic graphic in gallery.GetComponentsInChildren<Graphic>())
                Assert.True(float.IsFinite(graphic.UIRect.Position.Length() + graphic.UIRect.Size.Length()), $"{graphic} is nowhere at {width} × {height}.");
        }
        Assert.Empty(run.Errors);
    }

    private static SceneObject Open(InterfaceRun run)
    {
        // At this size one canvas unit is one pixel, which ShowsSomething relies on when it uses
        // world corners as pixel positions.
        run.Host.Size = new(1920, 1080);
        ContentFiles.Add(new ContentFolder(Path.Combine(TestRun.Repository, "content")));
        SceneObject gallery = EngineObject.Instantiate(Templates.Get("Gallery"), run.Canvas.Transform);
        ListView list = gallery.GetComponentInChildren<ListView>();
        list.ResetItems(1000);
        // The list has a thousand items, but labels are written just for the holders now in view.
        foreach (ViewsHolder holder in list.VisibleHolders) holder.Root.GetComponentInChildren<Label>().Text = holder.ItemIndex.ToString();
        return gallery;
    }

    /// <summary>
    /// Counts the distinct colours within the graphic's rect. Corner 0 is the lower left and corner
    /// 2 the upper right, and rows are flipped because the picture counts them from the top. More
    /// than two colours are asked for, so a plain area, or one flat shape on it, isn't enough.
    /// </summary>
    private static bool ShowsSomething(SKBitmap picture, Graphic graphic)
    {
        Span<System.Numerics.Vector3> corners = stackalloc System.Numerics.Vector3[4];
        graphic.UIRect.GetWorldCorners(corners);
        HashSet<SKColor> colors = [];
        for (int x = (int)corners[0].X; x < corners[2].X; x++)
            for (int y = (int)corners[0].Y; y < corners[2].Y; y++)
                colors.Add(picture.GetPixel(x, picture.Height - 1 - y));
        return colors.Count > 2;
    }

    private static IEnumerable<(string, string)> GalleryFiles()
    {
        string folder = Path.Combine(TestRun.Repository, "tests", "Engine.Tests", "Interface", "Gallery");
        yield return ("templates/Gallery.json", File.ReadAllText(Path.Combine(folder, "Gallery.json")));
        // The parser refuses comments by default, and Parts.json may hold some.
        JsonDocumentOptions comments = new() { CommentHandling = JsonCommentHandling.Skip };
        // Each property of Parts.json becomes a template of its own, named after its key.
        foreach ((string name, JsonNode part) in JsonNode.Parse(File.ReadAllText(Path.Combine(folder, "Parts.json")), null, comments).AsObject())
            yield return ($"templates/{name}.json", part.ToJsonString());
    }
}
