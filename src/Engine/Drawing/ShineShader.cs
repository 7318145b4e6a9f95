/*
 * Lights a picture with a slanted band steered by three material values. Points are measured as x
 * + slope * y of their second texture coordinates; the band peaks where that equals the time and
 * fades out 1 / sharpness to either side. IsVisible tests this range against a mesh, Create draws
 * it as a gradient.
 */
using System.Numerics;
using SkiaSharp;

namespace Engine.Drawing;

/// <summary>Lays a bright band over a picture.</summary>
internal static class ShineShader
{
    private const float DefaultSharpness = 6;

    private static readonly int timeId = Material.PropertyId("_ShinyTime");
    private static readonly int slopeId = Material.PropertyId("_ShinySlope");
    private static readonly int sharpnessId = Material.PropertyId("_ShinySharpness");

    private static readonly SKColor[] band = [SKColors.White.WithAlpha(0), SKColors.White.WithAlpha(191), SKColors.White.WithAlpha(0)];

    /// <summary>Whether the band touches a mesh whose second texture coordinates reach from one point to another.</summary>
    public static bool IsVisible(Material material, Vector2 from, Vector2 to)
    {
        float slope = material.GetFloat(slopeId), time = material.GetFloat(timeId), reach = 1 / SharpnessOf(material);
        // The products are compared, not the Y values, because a negative slope swaps their order.
        float first = MathF.Min(from.X, to.X) + MathF.Min(slope * from.Y, slope * to.Y);
        float last = MathF.Max(from.X, to.X) + MathF.Max(slope * from.Y, slope * to.Y);
        return time > first - reach && time < last + reach;
    }

    /// <summary>Colours for a picture's pixels, whose second texture coordinates run between two of its corners.</summary>
    public static SKShader Create(Material material, SKImage picture, Vector2 topLeft, Vector2 bottomRight)
    {
        Vector2 slant = new(1, material.GetFloat(slopeId));
        Vector2 risePerPixel = slant * (bottomRight - topLeft) / new Vector2(picture.Width, picture.Height);
        // The shortest pixel step that raises the measure by 1: with slope 0 and coordinates 0 to
        // 1 over 100 pixels, it is 100 pixels across.
        Vector2 pixelsPerRise = risePerPixel / risePerPixel.LengthSquared();
        Vector2 middle = (material.GetFloat(timeId) - Vector2.Dot(slant, topLeft)) * pixelsPerRise, reach = pixelsPerRise / SharpnessOf(material);
        using SKShader light = SKShader.CreateLinearGradient(middle - reach, middle + reach, band, SKShaderTileMode.Clamp);
        using SKShader pixels = picture.ToShader();
        // SrcATop keeps the picture's alpha, so clear pixels stay clear.
        return SKShader.CreateCompose(pixels, light, SKBlendMode.SrcATop);
    }

    /// <summary>
    /// Zero, negative and NaN give the default, so no caller divides by zero.
    /// </summary>
    private static float SharpnessOf(Material material) => material.GetFloat(sharpnessId) is > 0 and float set ? set : DefaultSharpness;
}
