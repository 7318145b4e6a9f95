/*
 * Keeps a value over time as keys sorted by time and joins neighbours with a cubic that meets
 * their values and slopes. Slopes come from the caller, or Through works them out from
 * neighbouring points; ReadContent starts from Through and lays written slopes over its result.
 * Evaluate finds the two keys around a time and leaves the sum to Between.
 */
using Engine.Content;

namespace Engine.Animation;

/// <summary>A point of a curve, with the slopes at which the curve comes in and goes out.</summary>
public readonly record struct CurveKey(float Time, float Value, float InSlope, float OutSlope);

/// <summary>
/// A value over time, smooth between its keys and constant outside them. Content writes it as a list of
/// [time, value] or, with slopes of its own, [time, value, in, out].
/// </summary>
public sealed class Curve : IContentValue
{
    /// <summary>
    /// Sorted by time, which Evaluate and End rely on.
    /// </summary>
    private CurveKey[] keys;

    public Curve(params ReadOnlySpan<CurveKey> keys)
    {
        this.keys = keys.ToArray();
        Array.Sort(this.keys, static (a, b) => a.Time.CompareTo(b.Time));
    }

    private Curve() => keys = [];

    /// <summary>Draws a curve through points that never swings beyond them.</summary>
    public static Curve Through(params ReadOnlySpan<(float Time, float Value)> points)
    {
        // Slopes are measured between neighbours as given, before the constructor sorts, so the
        // points are expected in order of time.
        var keys = new CurveKey[points.Length];
        for (int i = 0; i < keys.Length; i++)
        {
            float slope = SlopeAt(points, i);
            keys[i] = new(points[i].Time, points[i].Value, slope, slope);
        }
        return new(keys);
    }

    public ReadOnlySpan<CurveKey> Keys => keys;
    public int Count => keys.Length;
    /// <summary>The time of the last key.</summary>
    public float End => keys.Length == 0 ? 0 : keys[^1].Time;

    public float Evaluate(float time)
    {
        if (keys.Length == 0) return 0;
        if (time <= keys[0].Time) return keys[0].Value;
        if (time >= keys[^1].Time) return keys[^1].Value;
        // Time lies before the last key here, so the search ends. Keys that share a time make a
        // jump: with times 0, 1, 1, 2, time 1 gives next = 3, so the later twin counts and the
        // span stays above zero.
        int next = 1;
        while (keys[next].Time <= time) next++;
        return Between(keys[next - 1], keys[next], time);
    }

    void IContentValue.ReadContent(ContentNode node)
    {
        var points = new (float Time, float Value)[node.Items.Count];
        for (int i = 0; i < points.Length; i++)
        {
            IReadOnlyList<ContentNode> key = node.Items[i].Items;
            if (key.Count is not (2 or 4) || key.Any(static number => number.Kind != NodeKind.Number))
                throw new ContentException("A curve's key is [time, value] or [time, value, slope in, slope out].");
            points[i] = ((float)key[0].Number, (float)key[1].Number);
            if (i > 0 && points[i].Time < points[i - 1].Time) throw new ContentException("A curve's keys go forward in time.");
        }
        keys = Through(points).keys;
        // Keys of two numbers keep the slopes from Through.
        for (int i = 0; i < keys.Length; i++)
            if (node.Items[i].Items is { Count: 4 } key) keys[i] = keys[i] with { InSlope = (float)key[2].Number, OutSlope = (float)key[3].Number };
    }

    private static float Between(CurveKey a, CurveKey b, float time)
    {
        float span = b.Time - a.Time, t = (time - a.Time) / span;
        // A slope that is not finite makes a step: a's value holds until b's time.
        if (!float.IsFinite(a.OutSlope) || !float.IsFinite(b.InSlope)) return a.Value;
        float t2 = t * t, t3 = t2 * t;
        // Slopes are per unit of time, so span scales them to t, which runs from 0 to 1.
        return (2 * t3 - 3 * t2 + 1) * a.Value + (t3 - 2 * t2 + t) * span * a.OutSlope
             + (3 * t2 - 2 * t3) * b.Value + (t3 - t2) * span * b.InSlope;
    }

    private static float SlopeAt(ReadOnlySpan<(float Time, float Value)> points, int i)
    {
        if (points.Length < 2) return 0;
        if (i == 0) return Slope(points[0], points[1]);
        if (i == points.Length - 1) return Slope(points[^2], points[^1]);
        float before = Slope(points[i - 1], points[i]), after = Slope(points[i], points[i + 1]);
        // The harmonic mean leans to the gentler side: 1 and 3 give 1.5. Peaks, dips and flat
        // sides get 0, which also keeps opposite slopes from dividing by zero.
        return before * after <= 0 ? 0 : 2 * before * after / (before + after);
    }

    private static float Slope((float Time, float Value) a, (float Time, float Value) b) =>
        b.Time > a.Time ? (b.Value - a.Value) / (b.Time - a.Time) : 0;
}
