using Engine.Drawing;
using Engine.Objects;
using Engine.Text;

namespace Engine.Immediate;

/// <summary>How a box and the text in it look.</summary>
[Fields]
public sealed class GuiStyle
{
    [Field] public Color Background { get; private set; } = Color.Clear;
    [Field] public Color Border { get; private set; } = Color.Clear;
    [Field] public Color TextColor { get; private set; } = Color.White;
    [Field] public float FontSize { get; private set; } = 12;
    [Field] public HorizontalAlignment Horizontal { get; private set; } = HorizontalAlignment.Center;
    [Field] public VerticalAlignment Vertical { get; private set; } = VerticalAlignment.Middle;
}

/// <summary>The styles of a <see cref="GuiView"/>, by name. Controls use "box", "button", "text field", "slider" and "thumb" unless told.</summary>
public sealed class GuiSkin : DataAsset
{
    private static readonly GuiStyle plain = new();

    [Field] private Dictionary<string, GuiStyle> styles = [];

    /// <summary>One that the skin lacks is bare text.</summary>
    public GuiStyle this[string name] => styles.GetValueOrDefault(name, plain);
}
