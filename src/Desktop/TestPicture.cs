/*
 * Draws a moving test image, a disc circling the middle of a rounded panel, and sizes both to the
 * canvas. The disc moves one step per call, whatever time has passed.
 */
using SkiaSharp;
namespace Desktop;
internal sealed class TestPicture
{
    private float angle;
    private readonly SKPaint paint = new() { IsAntialias = true };
    public void Draw(SKCanvas canvas)
    {
        SKRect all = canvas.DeviceClipBounds;
        canvas.Clear(new SKColor(0x0E, 0x3B, 0x43));
        float size = Math.Min(all.Width, all.Height);
        paint.Color = new SKColor(0x17, 0x8A, 0x80);
        canvas.DrawRoundRect(new SKRect(all.Width * .1f, all.Height * .2f, all.Width * .9f, all.Height * .8f), 40, 40, paint);
        paint.Color = new SKColor(0xF2, 0xB8, 0x4B);
        // One turn takes about 314 calls.
        angle += 0.02f;
        canvas.DrawCircle(all.MidX + MathF.Cos(angle) * size / 5, all.MidY + MathF.Sin(angle) * size / 5, size / 12, paint);
    }
}
