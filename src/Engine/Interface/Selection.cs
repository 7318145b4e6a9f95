/*
 * Names the states a control can be in and holds the tint for each. Selectable works out its
 * state, asks Of for the colour and fades its graphic to it over FadeDuration.
 */
using Engine.Drawing;
using Engine.Objects;

namespace Engine.Interface;

/// <summary>How a control stands towards the player.</summary>
public enum SelectionState { Normal, Highlighted, Pressed, Selected, Disabled }

/// <summary>The colours that a control's states give to its graphic.</summary>
[Fields]
public sealed class ColorBlock
{
    [Field] private Color normal = Color.White;
    [Field] private Color highlighted = new(0.96f, 0.96f, 0.96f);
    [Field] private Color pressed = new(0.8f, 0.8f, 0.8f);
    /// <summary>
    /// The same as normal, so being selected makes no visible difference until one of them is
    /// changed.
    /// </summary>
    [Field] private Color selected = Color.White;
    [Field] private Color disabled = new(0.8f, 0.8f, 0.8f, 0.6f);
    [Field] private float multiplier = 1;
    [Field] private float fadeDuration = 0.08f;

    /// <summary>
    /// Setting a colour here repaints nothing. It shows at the control's next change of state, or
    /// when the block is assigned to Selectable.Colors.
    /// </summary>
    public Color Normal { get => normal; set => normal = value; }
    public Color Highlighted { get => highlighted; set => highlighted = value; }
    public Color Pressed { get => pressed; set => pressed = value; }
    public Color Selected { get => selected; set => selected = value; }
    public Color Disabled { get => disabled; set => disabled = value; }
    /// <summary>Multiplies all of them.</summary>
    public float Multiplier { get => multiplier; set => multiplier = value; }
    /// <summary>Seconds that a change of colour takes.</summary>
    public float FadeDuration { get => fadeDuration; set => fadeDuration = value; }

    public Color Of(SelectionState state)
    {
        Color color = state switch
        {
            SelectionState.Highlighted => highlighted,
            SelectionState.Pressed => pressed,
            SelectionState.Selected => selected,
            SelectionState.Disabled => disabled,
            _ => normal,
        };
        // The multiplier goes into alpha as well, so a value below 1 also makes the graphic more
        // transparent.
        return color * new Color(multiplier, multiplier, multiplier, multiplier);
    }
}
