/*
 * Renders sun.svg once for each size in sides and packs the PNG pictures into the one icon.ico of
 * the desktop program. The test is explicit, so an ordinary run leaves the icon alone.
 */
using SkiaSharp;
using Svg.Skia;
using Xunit;

namespace Game.Tests.App;

/// <summary>Draws the icon of the program's file anew, from the picture that also its window has.</summary>
public sealed class ProgramIcon
{
    private static readonly int[] sides = [16, 24, 32, 48, 64, 256];

    [Fact(Explicit = true)]
    public void Draw()
    {
        const int headSize = 6, entrySize = 16;
        const short kind = 1, planes = 1, bitsPerPixel = 32;
        using SKSvg drawing = new();
        drawing.Load(Path.Combine(PlayedGame.Repository, "content", "pictures", "sun.svg"));
        // Encoded before the file is created, because the directory needs the lengths, and a
        // drawing that fails to load or render then leaves the former icon untouched.
        byte[][] pictures = [.. sides.Select(side => Picture(drawing.Picture, side))];
        using BinaryWriter file = new(File.Create(Path.Combine(PlayedGame.Repository, "src", "Desktop", "icon.ico")));
        file.Write((short)0);
        file.Write(kind);
        file.Write((short)sides.Length);
        // The first picture begins behind the header and six entries, at 6 + 16 * 6 = 102. Each
        // further one begins where the last ends, so entries and pictures must keep the same
        // order.
        int start = headSize + entrySize * sides.Length;
        foreach ((int side, byte[] picture) in sides.Zip(pictures))
        {
            file.Write((byte)side); // 256 is written as 0
            file.Write((byte)side);
            file.Write((short)0);
            file.Write(planes);
            file.Write(bitsPerPixel);
            file.Write(picture.Length);
            file.Write(start);
            start += picture.Length;
        }
        foreach (byte[] picture in pictures) file.Write(picture);
    }

    private static byte[] Picture(SKPicture drawing, int side)
    {
        using SKSurface surface = SKSurface.Create(new SKImageInfo(side, side));
        surface.Canvas.Scale(side / drawing.CullRect.Width);
        surface.Canvas.DrawPicture(drawing);
        using SKImage image = surface.Snapshot();
        using SKData data = image.Encode(SKEncodedImageFormat.Png, 100);
        return data.ToArray();
    }
}
