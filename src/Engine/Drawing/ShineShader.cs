using System.Numerics;
using SkiaSharp;

namespace Engine.Drawing;

/// <summary>Lays a bright band over a picture.</summary>
internal static class ShineShader
{
    private const float DefaultSharpness = 6;

    private const string Source = """
        uniform shader picture;
        uniform float2 start;
        uniform float2 perPixel;
        uniform float time;
        uniform float slope;
        uniform float sharpness;

        half4 main(float2 pixel)
        {
            half4 color = picture.eval(pixel);
            float2 place = start + perPixel * pixel;
            float light = 0.75 * saturate(1 - sharpness * abs(place.x + slope * place.y - time));
            return half4(color.rgb + (color.a - color.rgb) * half(light), color.a);
        }
        """;

    private static readonly int timeId = Material.PropertyId("_ShinyTime");
    private static readonly int slopeId = Material.PropertyId("_ShinySlope");
    private static readonly int sharpnessId = Material.PropertyId("_ShinySharpness");

    private static readonly Lazy<SKRuntimeEffect> effect = new(static () =>
        SKRuntimeEffect.CreateShader(Source, out string errors) ?? throw new InvalidOperationException(errors));

    /// <summary>Whether the band touches a mesh whose second texture coordinates reach from one point to another.</summary>
    public static bool IsVisible(Material material, Vector2 from, Vector2 to)
    {
        float slope = material.GetFloat(slopeId), time = material.GetFloat(timeId), reach = 1 / SharpnessOf(material);
        float first = MathF.Min(from.X, to.X) + MathF.Min(slope * from.Y, slope * to.Y);
        float last = MathF.Max(from.X, to.X) + MathF.Max(slope * from.Y, slope * to.Y);
        return time > first - reach && time < last + reach;
    }

    /// <summary>Colours for a picture's pixels, whose second texture coordinates run between two of its corners.</summary>
    public static SKShader Create(Material material, SKImage picture, Vector2 topLeft, Vector2 bottomRight)
    {
        Vector2 perPixel = (bottomRight - topLeft) / new Vector2(picture.Width, picture.Height);
        using SKShader pixels = picture.ToShader();
        using SKRuntimeEffectUniforms uniforms = new(effect.Value)
        {
            ["start"] = new SKPoint(topLeft.X, topLeft.Y),
            ["perPixel"] = new SKPoint(perPixel.X, perPixel.Y),
            ["time"] = material.GetFloat(timeId),
            ["slope"] = material.GetFloat(slopeId),
            ["sharpness"] = SharpnessOf(material),
        };
        using SKRuntimeEffectChildren children = new(effect.Value) { ["picture"] = pixels };
        return effect.Value.ToShader(uniforms, children);
    }

    private static float SharpnessOf(Material material) => material.GetFloat(sharpnessId) is > 0 and float set ? set : DefaultSharpness;
}
