using SkiaSharp;
using Topten.RichTextKit;

namespace Engine.Text;

/// <summary>
/// Where a line stands, measured down from the top of its text. The text's own font makes its height: one that steps in for
/// missing characters may be twice as high.
/// </summary>
internal readonly record struct LinePlace(float Top, float BaseLine, float Bottom)
{
    public static LinePlace Below(float top, TextLine line)
    {
        float above = 0, below = 0;
        foreach (FontRun run in line.Runs)
        {
            (float ascent, float descent) = ReachOf(run);
            float halfLeading = (ascent + descent) * (run.Style.LineHeight - 1) / 2;
            above = MathF.Max(above, ascent + halfLeading);
            below = MathF.Max(below, descent + halfLeading);
        }
        return new(top, top + above, top + above + below);
    }

    private static (float Ascent, float Descent) ReachOf(FontRun run)
    {
        SKTypeface own = TypefaceMapper.Instance.TypefaceFromStyle(run.Style, ignoreFontVariants: false);
        if (run.Typeface == own) return (-run.Ascent, run.Descent);
        using SKFont font = own.ToFont(run.Style.FontSize);
        SKFontMetrics metrics = font.Metrics;
        return (-metrics.Ascent, metrics.Descent);
    }
}
