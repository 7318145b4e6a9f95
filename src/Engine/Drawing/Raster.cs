using SkiaSharp;

namespace Engine.Drawing;

/// <summary>The pixels of a texture at one of the sizes in which it is kept.</summary>
internal sealed class Raster(SKImage image, int level, bool isSharpAtAnySize) : IDisposable
{
    private const int LargestSide = 4096;
    private static readonly SKSamplingOptions smooth = new(SKFilterMode.Linear, SKMipmapMode.Nearest);

    private SKShader shader;

    public SKImage Image => image;

    /// <summary>Whether there is a raster of its own for each size, so that this one never has to shrink much.</summary>
    public bool IsSharpAtAnySize => isSharpAtAnySize;

    /// <summary>Twice the power of two by which this is larger than the texture's own size.</summary>
    public int Level => level;

    /// <summary>Colours by texture coordinate: (0, 0) top left to (1, 1) bottom right.</summary>
    public SKShader Shader => shader ??= image.ToShader(
        SKShaderTileMode.Clamp, SKShaderTileMode.Clamp, smooth, SKMatrix.CreateScale(1f / image.Width, 1f / image.Height));

    /// <summary>The smallest level that has a pixel for each one on screen.</summary>
    public static int LevelFor(float scale, int side)
    {
        if (!(scale > 0)) return 0;
        int wanted = (int)MathF.Ceiling(2 * MathF.Log2(scale) - 0.02f);
        int largest = (int)MathF.Floor(2 * MathF.Log2((float)LargestSide / side));
        return Math.Clamp(wanted, -8, largest);
    }

    public static SKImage Draw(SKPicture drawing, int width, int height, int level)
    {
        float scale = MathF.Pow(2, level / 2f);
        int pixelWidth = Math.Max(1, (int)MathF.Round(width * scale)), pixelHeight = Math.Max(1, (int)MathF.Round(height * scale));
        using SKSurface surface = SKSurface.Create(new SKImageInfo(pixelWidth, pixelHeight, SKImageInfo.PlatformColorType, SKAlphaType.Premul));
        surface.Canvas.Scale((float)pixelWidth / width, (float)pixelHeight / height);
        if (drawing != null) surface.Canvas.DrawPicture(drawing);
        return surface.Snapshot();
    }

    public void Dispose()
    {
        shader?.Dispose();
        image.Dispose();
    }
}
