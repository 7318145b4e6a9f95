using Engine.Drawing;
using SkiaSharp;
using Topten.RichTextKit;

namespace Engine.Text;

/// <summary>How one stretch of text looks, in the form in which the layout library asks for it.</summary>
internal sealed class RunStyle : IStyle
{
    public Font Font { get; init; }
    public Color? Color { get; init; }
    /// <summary>The picture that stands in place of the text.</summary>
    public Sprite Picture { get; init; }
    public float PictureWidth { get; init; }

    public float FontSize { get; init; }
    public int FontWeight { get; init; }
    public bool FontItalic { get; init; }
    public float LineHeight { get; init; } = 1;
    public float LetterSpacing { get; init; }

    public string FontFamily => Font.Name;
    public SKFontStyleWidth FontWidth => SKFontStyleWidth.Normal;
    public UnderlineStyle Underline => UnderlineStyle.None;
    public StrikeThroughStyle StrikeThrough => StrikeThroughStyle.None;
    public SKColor TextColor => SKColors.White;
    public SKColor BackgroundColor => SKColors.Empty;
    public SKColor HaloColor => SKColors.Empty;
    public float HaloWidth => 0;
    public float HaloBlur => 0;
    public FontVariant FontVariant => FontVariant.Normal;
    public TextDirection TextDirection => TextDirection.Auto;
    public char ReplacementCharacter => '\0';
}

/// <summary>Gives the layout library the game's own typefaces.</summary>
internal sealed class TypefaceMapper : FontMapper
{
    public static readonly TypefaceMapper Instance = new();

    public override SKTypeface TypefaceFromStyle(IStyle style, bool ignoreFontVariants) =>
        ((RunStyle)style).Font.TypefaceFor(style.FontWeight, style.FontItalic);
}
