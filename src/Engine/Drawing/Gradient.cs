/*
 * Blends between neighbouring keys and holds the first and last colours beyond them; At scans the
 * keys front to back, so they must be in ascending order.
 */
using Engine.Objects;

namespace Engine.Drawing;

/// <summary>Colours along a way from 0 to 1.</summary>
[Fields]
public sealed class Gradient
{
    /// <summary>
    /// At reads the first and last key without checking, hence the minimum of one.
    /// </summary>
    [Field(Least = 1)] private GradientKey[] keys = [new(0, Color.White)];

    public Gradient()
    {
    }

    public Gradient(params GradientKey[] keys) => this.keys = keys;

    public Gradient(Color from, Color to) : this(new GradientKey(0, from), new GradientKey(1, to)) { }

    /// <summary>The colours in the order of their places.</summary>
    public IReadOnlyList<GradientKey> Keys => keys;

    public Color At(float place)
    {
        if (place <= keys[0].Place) return keys[0].Color;
        // The earlier tests failed, so place lies above the previous key and the divisor is
        // positive. Two keys at 0.5 make a hard edge: 0.5 gets the first one's colour, anything
        // above starts from the second.
        for (int i = 1; i < keys.Length; i++)
            if (place <= keys[i].Place) return Color.Lerp(keys[i - 1].Color, keys[i].Color, (place - keys[i - 1].Place) / (keys[i].Place - keys[i - 1].Place));
        return keys[^1].Color;
    }
}

[Fields]
public struct GradientKey(float place, Color color)
{
    [Field] private float place = place;
    [Field] private Color color = color;

    public readonly float Place => place;
    public readonly Color Color => color;
}
