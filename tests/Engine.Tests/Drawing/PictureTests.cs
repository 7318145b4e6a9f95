/*
 * Checks how pictures are found, decoded, drawn and encoded, and what happens when they are
 * missing, malformed or far too large. Drawings are given to a TestRun as SVG text, fetched by
 * name through Pictures.Get and painted on a TestSurface, whose pixels then tell the outcome. The
 * helpers Svg and Nest build the drawings. Errors gathered by the run show whether a bad picture
 * was reported.
 */
using System.Net;
using System.Net.Sockets;
using System.Numerics;
using Engine.Content;
using Engine.Drawing;
using Engine.Tests.Content;
using Xunit;

namespace Engine.Tests.Drawing;

public class PictureTests
{
    [Fact]
    public void PicturesComeWithSizeAndBorder()
    {
        using TestRun run = new(
            ("pictures/frame.svg",
                "<svg xmlns=\"http://www.w3.org/2000/svg\" viewBox=\"0 0 120 86\"><rect width=\"120\" height=\"86\" fill=\"#ff0000\"/></svg>"),
            ("pictures/pictures.json", "{ \"borders\": { \"frame\": [30, 20, 30, 42] }, \"inline\": {} }"));
        Sprite frame = Pictures.Get("frame");
        Assert.Equal(new Vector2(120, 86), frame.Rect.Size);
        // The second and fourth numbers of the file's border change places: [30, 20, 30, 42]
        // becomes (30, 42, 30, 20).
        Assert.Equal(new Vector4(30, 42, 30, 20), frame.Border);
        Assert.Same(frame, Pictures.Get("frame"));
        Assert.Empty(run.Errors);
    }

    /// <summary>
    /// Null stands for a picture with no file. The other texts are cut off, have a wrong root or
    /// size, refer to another file, or grow when followed: forty groups that each use the one
    /// before twice would unfold into 2^40 copies, and twenty groups of 150 levels chain up to
    /// 3,000.
    /// </summary>
    public static TheoryData<string> BrokenDrawings =>
    [
        null,
        "<svg xmlns=\"http://www.w3.org/2000/svg\" width=\"9\" height=\"9\"><rect",
        "<html/>",
        Svg("", "width='1.2.3' height='9'") + "<",
        Svg("<filter id='f'><feImage href='x.png'/></filter><rect width='9' height='9' filter='url(#f)'/>"),
        Svg(Nest(20_000, "")),
        Svg("<g id='g0'/>" + string.Concat(Enumerable.Range(1, 40).Select(static i => $"<g id='g{i}'><use href='#g{i - 1}'/><use href='#g{i - 1}'/></g>"))
            + string.Concat(Enumerable.Range(1, 40).Select(static i => $"<g id='g{i}'/>"))),
        Svg("<g id='g0'/>" + string.Concat(Enumerable.Range(1, 20).Select(static i => $"<g id='g{i}'>{Nest(150, $"<use href='#g{i - 1}'/>")}</g>"))),
        Svg($"<image href='data:image/svg+xml;base64,{Convert.ToBase64String("<svg/>"u8)}'/>"),
    ];

    [Theory]
    [MemberData(nameof(BrokenDrawings))]
    public void AMissingOrBrokenPictureShowsAPlaceholderAndIsToldOnce(string text)
    {
        using TestRun run = new();
        if (text != null) ContentFiles.Replace(null, new MemoryContent(("pictures/lost.svg", text)));
        using TestSurface surface = new();
        // Three frames ask for the same picture, yet a single error naming it is expected.
        surface.Draw(painter => painter.DrawSprite(Pictures.Get("lost"), new(0, 0, 100, 100), Color.White), 3);
        // Ten samples from x = 5 to 95 along one row need just one magenta pixel, so the
        // placeholder's exact pattern is left open.
        Assert.Contains(new Color32(255, 0, 255), Enumerable.Range(0, 10).Select(i => surface[5 + i * 10, 20]));
        Assert.Single(run.Errors, static told => told.Contains("\"lost\""));
    }

    [Theory]
    [InlineData("<image width='9' height='9' href='{0}'/>")]
    [InlineData("<use href='{0}#red'/>")]
    [InlineData("<rect width='9' height='9' fill='url({0}#paint)'/>")]
    [InlineData("<style>@import url('{0}'); @font-face {{ font-family: Far; src: url('{0}') }}</style><text y='9' font-family='Far'>M</text>")]
    public void ADrawingShowsNothingFromOutsideItself(string reference)
    {
        string near = Path.GetTempFileName();
        File.WriteAllText(near, Svg("<rect id='red' width='9' height='9' fill='red'/><linearGradient id='paint'><stop stop-color='red'/></linearGradient>"));
        using TcpListener far = new(IPAddress.Loopback, 0);
        far.Start();
        using TestRun run = new(
            ("pictures/near.svg", Svg(string.Format(reference, new Uri(near)))), ("pictures/far.svg", Svg(string.Format(reference, $"http://{far.LocalEndpoint}/"))));
        using TestSurface surface = new();
        // Drawing runs on another thread, so that waiting for the silent listener would fail the
        // test after five seconds instead of hanging it.
        Task drawing = Task.Run(() => surface.Draw(static painter =>
        {
            painter.DrawSprite(Pictures.Get("near"), new(0, 0, 100, 100), Color.White);
            painter.DrawSprite(Pictures.Get("far"), new(0, 0, 100, 100), Color.White);
        }));
        bool hasEnded = SpinWait.SpinUntil(() => drawing.IsCompleted, 5000);
        // Both pictures are painted on the same square, and whatever the outside file could lend
        // them is red, so one pixel without red answers for both.
        Assert.Equal((true, false, 0), (hasEnded, far.Pending(), surface[50, 50].R));
        File.Delete(near);
    }

    [Fact]
    public void PixelsSurviveEncoding()
    {
        Texture texture = Texture.FromPixels(2, 1, [new(200, 30, 40), new(0, 0, 0, 0)]);
        Assert.True(Texture.TryDecode(texture.EncodePng(), out Texture png));
        using TestSurface surface = new();
        surface.Draw(painter => painter.DrawSprite(new(png), new(0, 0, 100, 100), Color.White));
        // The clear right pixel shows the black that the surface was cleared to.
        Assert.Equal([new(200, 30, 40), new(0, 0, 0)], [surface[10, 50], surface[90, 50]]);
        Assert.True(Texture.TryDecode(texture.EncodeJpeg(), out Texture jpeg));
        // JPEG is lossy and keeps no alpha, so its size is compared and not its colours.
        Assert.Equal((2, 1), (jpeg.Width, jpeg.Height));
        Assert.False(Texture.TryDecode("no picture"u8, out _));
    }

    [Fact]
    public void ASmallFileBringsNoHugePicture()
    {
        // Equal pixels pack into a small file, yet unfold to 4096 × 4097 = 16,781,312 pixels, one
        // row more than a square of 4096.
        byte[] jpeg = Texture.FromPixels(4096, 4097, new Color32[4096 * 4097]).EncodeJpeg();
        Assert.False(Texture.TryDecode(jpeg, out _));
    }

    private static string Svg(string parts, string size = "width='9' height='9'") => $"<svg xmlns='http://www.w3.org/2000/svg' {size}>{parts}</svg>";

    /// <summary>
    /// Wraps the inner text in as many groups as depth says, opened and closed in equal number, so
    /// the result stays well formed.
    /// </summary>
    private static string Nest(int depth, string inner) =>
        string.Concat(Enumerable.Repeat("<g>", depth)) + inner + string.Concat(Enumerable.Repeat("</g>", depth));
}
