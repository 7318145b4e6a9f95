using SkiaSharp;
using Topten.RichTextKit;

namespace Engine.Text;

/// <summary>Finds a typeface for characters that the chosen font lacks: first its own fallbacks, then the machine's fonts.</summary>
internal sealed class FallbackFonts : ICharacterMatcher
{
    [ThreadStatic] private static Font current;

    /// <summary>The font of the text that is being laid out.</summary>
    public static Font Current
    {
        set
        {
            current = value;
            if (FontFallback.CharacterMatcher is not FallbackFonts) FontFallback.CharacterMatcher = new FallbackFonts();
        }
    }

    public SKTypeface MatchCharacter(string family, int weight, int width, SKFontStyleSlant slant, string[] languages, int character)
    {
        foreach (Font fallback in current.Fallbacks)
        {
            SKTypeface face = fallback.TypefaceFor(weight, slant != SKFontStyleSlant.Upright);
            if (DeviceFonts.Has(face, character)) return face;
        }
        return DeviceFonts.Match(character, weight);
    }
}
