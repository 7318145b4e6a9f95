using System.Numerics;
using Engine.Hosting;
using Engine.Running;

namespace Engine.Drawing;

/// <summary>
/// The drawing area as the game sees it: never smaller than 1920 × 1080 units, whatever the window. Positions count
/// from the bottom left. Pointers, canvases and cameras all use these units.
/// </summary>
public static class Screen
{
    public const float LeastWidth = 1920, LeastHeight = 1080;

    private static readonly PerRun<Vector2> lastPixelSize = new(static () => new(LeastWidth, LeastHeight));

    /// <summary>The area in device pixels; while the window is minimised, as it last was.</summary>
    public static Vector2 PixelSize
    {
        get
        {
            Vector2 now = Run.Host == null ? default : Run.Host.PixelSize;
            if (now.X >= 1 && now.Y >= 1) lastPixelSize.Value = now;
            return lastPixelSize.Value;
        }
    }

    public static float PixelsPerUnit => PixelsPerUnitAt(PixelSize);
    public static Vector2 Size
    {
        get
        {
            Vector2 pixels = PixelSize;
            return pixels.X * LeastHeight < pixels.Y * LeastWidth
                ? new(LeastWidth, pixels.Y * LeastWidth / pixels.X)
                : new(pixels.X * LeastHeight / pixels.Y, LeastHeight);
        }
    }

    public static float Width => Size.X;
    public static float Height => Size.Y;

    /// <summary>Units per inch.</summary>
    public static float Dpi => (Run.Host == null ? 96 : Run.Host.Dpi) / PixelsPerUnit;

    /// <summary>The part that no notch or rounded corner hides.</summary>
    public static Rectangle SafeArea
    {
        get
        {
            Vector2 size = Size;
            if (Run.Host == null) return new(Vector2.Zero, size);
            Insets insets = Run.Host.SafeInsets;
            float scale = PixelsPerUnit;
            return Rectangle.FromEdges(insets.Left / scale, insets.Bottom / scale, size.X - insets.Right / scale, size.Y - insets.Top / scale);
        }
    }

    /// <summary>Turns device pixels from the top left into units.</summary>
    public static Vector2 FromPixels(Vector2 pixels)
    {
        Vector2 size = PixelSize;
        return new Vector2(pixels.X, size.Y - pixels.Y) / PixelsPerUnitAt(size);
    }

    /// <summary>Turns units into device pixels from the top left.</summary>
    public static Vector2 ToPixels(Vector2 units)
    {
        Vector2 size = PixelSize;
        Vector2 pixels = units * PixelsPerUnitAt(size);
        return new(pixels.X, size.Y - pixels.Y);
    }

    private static float PixelsPerUnitAt(Vector2 pixelSize) => MathF.Min(pixelSize.X / LeastWidth, pixelSize.Y / LeastHeight);
}
