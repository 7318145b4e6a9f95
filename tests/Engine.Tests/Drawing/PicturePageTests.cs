/*
 * Checks how baked pictures share the room of one PicturePages. Sixty meshes are filled and moved
 * there, drawn back one by one, and then all but the first are disposed and filled again, which
 * has to cost the first its pixels.
 */
using Engine.Drawing;
using SkiaSharp;
using Xunit;

namespace Engine.Tests.Drawing;

public class PicturePageTests
{
    private static SKImage Fill(int size, SKColor color)
    {
        using SKSurface surface = SKSurface.Create(new SKImageInfo(size, size));
        surface.Canvas.Clear(color);
        return surface.Snapshot();
    }

    [Fact]
    public void PicturesShareAPageUntilItsRoomIsNeeded()
    {
        using PicturePages pages = new();
        using SKPaint paint = new();
        BakedMesh[] kept = [.. Enumerable.Range(0, 60).Select(static _ => new BakedMesh())];
        void Keep(int index, SKColor color)
        {
            // The picture covers -390 to 9 on both axes, so the pixel (9, 9) read below is its
            // last corner, where a wrong offset or a neighbour's colour would show.
            kept[index].Keep(new(Fill(400, color)), SKRectI.Create(-390, -390, 400, 400), true);
            kept[index].MoveTo(pages);
        }
        // The red value i * 4 tells the pictures apart and ends at 236, within a byte.
        for (int i = 0; i < kept.Length; i++) Keep(i, new SKColor((byte)(i * 4), 9, 9));

        using SKBitmap bitmap = new(10, 10);
        using SKCanvas canvas = new(bitmap);
        for (int i = 0; i < kept.Length; i++)
        {
            kept[i].Draw(canvas, SKSamplingOptions.Default, paint);
            Assert.Equal(new SKColor((byte)(i * 4), 9, 9), bitmap.GetPixel(9, 9));
        }

        for (int i = 1; i < kept.Length; i++) kept[i].Dispose();
        for (int i = 1; i < kept.Length; i++) Keep(i, SKColors.Lime);
        Assert.False(kept[0].HasPixels);
        Assert.All(kept[1..], static mesh => Assert.True(mesh.HasPixels));
    }
}
