using System.Numerics;
using Engine.Drawing;

namespace Engine.Text;

/// <summary>
/// A text with its style and the place where it stands. It is laid out when something is asked of it after a change;
/// drawing it again unchanged costs nothing here. Tags in the text: b, i, color, size, br, sprite.
/// </summary>
public sealed class TextBlock : IDisposable
{
    private readonly TextLayout layout = new();
    private bool isStale = true;

    private string text = "";
    private Font font;
    private float size = 36, minSize = 18, maxSize = 72, letterSpacing, lineSpacing = 1;
    private int weight = 400;
    private bool italic, upperCase, autoSize, wrap = true, readsTags = true;
    private HorizontalAlignment horizontal = HorizontalAlignment.Left;
    private VerticalAlignment vertical = VerticalAlignment.Top;
    private Rectangle box;

    public string Text { get => text; set => Set(ref text, value ?? ""); }

    /// <summary>The font, or null for the default one.</summary>
    public Font Font { get => font; set => Set(ref font, value); }
    public float Size { get => size; set => Set(ref size, value); }
    /// <summary>From 100 (thin) over 400 (regular) and 700 (bold) to 900 (black).</summary>
    public int Weight { get => weight; set => Set(ref weight, value); }
    public bool Italic { get => italic; set => Set(ref italic, value); }
    public bool UpperCase { get => upperCase; set => Set(ref upperCase, value); }
    /// <summary>Units added after each character.</summary>
    public float LetterSpacing { get => letterSpacing; set => Set(ref letterSpacing, value); }
    /// <summary>Height of a line as a multiple of the font's own.</summary>
    public float LineSpacing { get => lineSpacing; set => Set(ref lineSpacing, value); }

    /// <summary>Colour of all text that no tag colours. Changing it needs no new layout.</summary>
    public Color Color { get; set; } = Color.White;

    /// <summary>Chooses the largest size between <see cref="MinSize"/> and <see cref="MaxSize"/> that fits the box.</summary>
    public bool AutoSize { get => autoSize; set => Set(ref autoSize, value); }
    public float MinSize { get => minSize; set => Set(ref minSize, value); }
    public float MaxSize { get => maxSize; set => Set(ref maxSize, value); }

    /// <summary>Breaks lines that are wider than the box.</summary>
    public bool Wrap { get => wrap; set => Set(ref wrap, value); }
    /// <summary>When off, tags are shown as they are written.</summary>
    public bool ReadsTags { get => readsTags; set => Set(ref readsTags, value); }
    public HorizontalAlignment Horizontal { get => horizontal; set => Set(ref horizontal, value); }
    public VerticalAlignment Vertical { get => vertical; set => Set(ref vertical, value); }

    /// <summary>Where the text stands, in local units with y up.</summary>
    public Rectangle Box { get => box; set => Set(ref box, value); }

    /// <summary>Width and height of the laid-out text.</summary>
    public Vector2 LaidOutSize => Layout.Size;
    /// <summary>The font size in use: <see cref="Size"/>, or what automatic sizing chose.</summary>
    public float LaidOutFontSize => Layout.FontSize;
    public int LineCount => Layout.LineCount;
    /// <summary>No space where the letters of a word join, as in Arabic: it would tear them apart.</summary>
    internal float LaidOutLetterSpacing => text.AsSpan().ContainsAnyInRange('\u0600', '\u08FF') ? 0 : letterSpacing;
    public int CharacterCount => Layout.Characters.Length;

    /// <summary>The place of a character, from its line's bottom to its top, in the units of the box.</summary>
    public Rectangle CharacterBox(int index) => Layout.Characters[index];

    /// <summary>The size the text would take if lines may be so wide, at its own font size.</summary>
    public Vector2 Measure(float maxWidth = float.PositiveInfinity) => TextLayout.Measure(this, maxWidth);

    public void Dispose() => layout.Dispose();

    internal void Draw(Painter painter, Color tint) => Layout.Draw(painter, Color * tint, tint);

    private TextLayout Layout
    {
        get
        {
            if (isStale) layout.Update(this);
            isStale = false;
            return layout;
        }
    }

    private void Set<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value)) return;
        field = value;
        isStale = true;
    }
}
