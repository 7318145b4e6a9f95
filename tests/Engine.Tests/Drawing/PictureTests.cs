using System.Numerics;
using Engine.Drawing;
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
        Assert.Equal(new Vector4(30, 42, 30, 20), frame.Border);
        Assert.Same(frame, Pictures.Get("frame"));
        Assert.Empty(run.Errors);
    }

    [Theory]
    [InlineData(null)]
    [InlineData("<svg xmlns=\"http://www.w3.org/2000/svg\" width=\"9\" height=\"9\"><rect")]
    public void AMissingOrBrokenPictureShowsAPlaceholderAndIsToldOnce(string text)
    {
        using TestRun run = text == null ? new() : new(("pictures/lost.svg", text));
        using TestSurface surface = new();
        surface.Draw(painter => painter.DrawSprite(Pictures.Get("lost"), new(0, 0, 100, 100), Color.White), 3);
        Assert.Contains(new Color32(255, 0, 255), Enumerable.Range(0, 10).Select(i => surface[5 + i * 10, 20]));
        Assert.Contains("lost", Assert.Single(run.Errors));
    }

    [Fact]
    public void PixelsSurviveEncoding()
    {
        Texture texture = Texture.FromPixels(2, 1, [new(200, 30, 40), new(0, 0, 0, 0)]);
        Assert.True(Texture.TryDecode(texture.EncodePng(), out Texture png));
        using TestSurface surface = new();
        surface.Draw(painter => painter.DrawSprite(new(png), new(0, 0, 100, 100), Color.White));
        Assert.Equal([new(200, 30, 40), new(0, 0, 0)], [surface[10, 50], surface[90, 50]]);
        Assert.True(Texture.TryDecode(texture.EncodeJpeg(), out Texture jpeg));
        Assert.Equal((2, 1), (jpeg.Width, jpeg.Height));
        Assert.False(Texture.TryDecode("no picture"u8, out _));
    }
}
