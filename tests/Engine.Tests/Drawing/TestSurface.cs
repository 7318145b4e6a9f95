using Engine.Drawing;
using SkiaSharp;

namespace Engine.Tests.Drawing;

/// <summary>A surface in memory of 100 × 100 pixels, one unit each, whose pixels are asked for from the bottom left.</summary>
public sealed class TestSurface : IDisposable
{
    private readonly SKSurface surface = SKSurface.Create(new SKImageInfo(100, 100));

    public Painter Painter { get; } = new();

    /// <summary>Draws the same picture a few times, as a still screen does, and keeps the last.</summary>
    public void Draw(Action<Painter> draw, int frames = 1)
    {
        for (int i = 0; i < frames; i++)
        {
            Painter.Begin(surface.Canvas, 100);
            Painter.Clear(Color.Black);
            draw(Painter);
        }
    }

    public Color32 this[int x, int y]
    {
        get
        {
            using SKImage image = surface.Snapshot();
            using SKPixmap pixels = image.PeekPixels();
            SKColor color = pixels.GetPixelColor(x, 99 - y);
            return new(color.Red, color.Green, color.Blue, color.Alpha);
        }
    }

    public void Dispose()
    {
        Painter.Dispose();
        surface.Dispose();
    }
}
