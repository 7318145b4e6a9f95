using System.Numerics;
using Engine.Drawing;
using Engine.Objects;
using Engine.Text;

namespace Engine.Interface;

/// <summary>
/// Shows text in its rectangle. Tags in it: b, i, color, size, br, and sprite for pictures.
/// Whatever is asked of the laid-out text is answered at once, also while the label is inactive.
/// </summary>
public class Label : Graphic
{
    private readonly TextBlock block = new() { Horizontal = HorizontalAlignment.Center, Vertical = VerticalAlignment.Middle };

    [Field] private string text { get => block.Text; set => block.Text = value; }
    [Field(Optional = true)] private Font font { get => block.Font; set => block.Font = value; }
    [Field] private float fontSize { get => block.Size; set => block.Size = block.MaxSize = value; }
    [Field] private int weight { get => block.Weight; set => block.Weight = value; }
    [Field] private bool italic { get => block.Italic; set => block.Italic = value; }
    [Field] private bool upperCase { get => block.UpperCase; set => block.UpperCase = value; }
    [Field] private float letterSpacing { get => block.LetterSpacing; set => block.LetterSpacing = value; }
    [Field] private float lineSpacing { get => block.LineSpacing; set => block.LineSpacing = value; }
    [Field] private bool autoSize { get => block.AutoSize; set => block.AutoSize = value; }
    [Field] private float minSize { get => block.MinSize; set => block.MinSize = value; }
    [Field] private float maxSize { get => block.MaxSize; set => block.MaxSize = value; }
    [Field] private bool wrap { get => block.Wrap; set => block.Wrap = value; }
    [Field] private bool readsTags { get => block.ReadsTags; set => block.ReadsTags = value; }
    [Field] private HorizontalAlignment horizontal { get => block.Horizontal; set => block.Horizontal = value; }
    [Field] private VerticalAlignment vertical { get => block.Vertical; set => block.Vertical = value; }

    public string Text
    {
        get => block.Text;
        set
        {
            value ??= "";
            if (block.Text == value) return;
            block.Text = value;
            SetLayoutDirty();
        }
    }

    public Font Font { get => font; set => Change(font = value); }
    public float FontSize { get => fontSize; set => Change(fontSize = value); }
    /// <summary>From 100 (thin) over 400 (regular) and 700 (bold) to 900 (black).</summary>
    public int Weight { get => weight; set => Change(weight = value); }
    public bool Italic { get => italic; set => Change(italic = value); }
    public bool UpperCase { get => upperCase; set => Change(upperCase = value); }
    /// <summary>Chooses the largest font size between <see cref="MinSize"/> and <see cref="MaxSize"/> that fits the rectangle.</summary>
    public bool AutoSize { get => autoSize; set => Change(autoSize = value); }
    public float MinSize { get => minSize; set => Change(minSize = value); }
    public float MaxSize { get => maxSize; set => Change(maxSize = value); }
    /// <summary>Whether lines that are wider than the rectangle are broken.</summary>
    public bool Wrap { get => wrap; set => Change(wrap = value); }
    public HorizontalAlignment Horizontal { get => horizontal; set => Change(horizontal = value); }
    public VerticalAlignment Vertical { get => vertical; set => Change(vertical = value); }

    /// <summary>The font size in use: <see cref="FontSize"/>, or what automatic sizing chose.</summary>
    public float LaidOutFontSize => LaidOut.LaidOutFontSize;
    /// <summary>Width and height of the text as it stands.</summary>
    public Vector2 LaidOutSize => LaidOut.LaidOutSize;
    public int LineCount => LaidOut.LineCount;
    public int CharacterCount => LaidOut.CharacterCount;

    /// <summary>The place of a character in local units, from its line's bottom to its top.</summary>
    public Rectangle CharacterBox(int index) => LaidOut.CharacterBox(index);

    /// <summary>The size that the text would take at its own font size if lines may be so wide.</summary>
    public Vector2 MeasureText(float maxWidth = float.PositiveInfinity) => block.Measure(maxWidth);

    protected internal override Extent Measure(Axis axis)
    {
        if (block.Text.Length == 0) return default;
        if (axis == Axis.X) return new(0, MathF.Ceiling(block.Measure().X));
        float height = MathF.Ceiling(block.Measure(block.Wrap ? UIRect.Width : float.PositiveInfinity).Y);
        return new(0, height);
    }

    protected internal override void Draw(Painter painter)
    {
        if (block.Text.Length == 0) return;
        block.Color = Color;
        painter.DrawText(LaidOut, RenderTint);
    }

    internal override void Retire()
    {
        base.Retire();
        block.Dispose();
    }

    private TextBlock LaidOut
    {
        get
        {
            block.Box = UIRect.Rect;
            return block;
        }
    }

    private void Change<T>(T _) => SetLayoutDirty();
}
