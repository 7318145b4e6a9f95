using System.Numerics;
using Engine.Drawing;

namespace Engine.Animation;

/// <summary>A tween that takes a value from where it is to where it should be.</summary>
public abstract class ValueTween : Tween
{
    private protected bool IsRelative, IsSnapped, IsAtSpeed;

    /// <summary>The given value is added to the one at the start.</summary>
    public ValueTween Relative()
    {
        IsRelative = true;
        return this;
    }

    /// <summary>Only whole units are shown.</summary>
    public ValueTween Snapped()
    {
        IsSnapped = true;
        return this;
    }

    /// <summary>The given duration is a speed in units per second instead.</summary>
    public ValueTween AtSpeed()
    {
        IsAtSpeed = true;
        return this;
    }

    /// <summary>Turns the way round: shows the given value at once and goes from there to the present one.</summary>
    public abstract ValueTween From();
}

/// <summary>Up to four numbers of one target. Reading and writing go through functions without state, so a frame makes no garbage.</summary>
internal sealed class ValueTween<TTarget>(
    TTarget target, Func<TTarget, Vector4> read, Action<TTarget, Vector4> write, Vector4 goal, float seconds) : ValueTween
{
    private Vector4 start, end;
    private bool isFrom;
    private double duration = seconds;

    /// <summary>A detour from the straight way, by the share that is done.</summary>
    internal Func<float, Vector4> Detour;

    internal override double Duration => duration;

    public override ValueTween From()
    {
        isFrom = true;
        end = read(target);
        start = IsRelative ? end + goal : goal;
        write(target, start);
        return this;
    }

    private protected override void Measure()
    {
        if (!IsAtSpeed) return;
        float distance = isFrom ? (end - start).Length() : IsRelative ? goal.Length() : (goal - read(target)).Length();
        duration = seconds > 0 ? distance / seconds : 0;
    }

    private protected override void Begin()
    {
        if (isFrom) return;
        start = read(target);
        end = IsRelative ? start + goal : goal;
    }

    private protected override void ShowBeginning() => Show(0, 0);

    private protected override void Show(int round, double share)
    {
        float done = (float)Eased(share);
        Vector4 value = start * (1 - done) + end * done;
        if (RepeatMode == RepeatMode.Onward) value += (end - start) * round;
        if (Detour != null) value += Detour(done);
        write(target, IsSnapped ? Vector4.Round(value) : value);
    }
}

internal static class ValueConversions
{
    public static Vector4 ToVector(this Color color) => new(color.R, color.G, color.B, color.A);
    public static Color ToColor(this Vector4 value) => new(value.X, value.Y, value.Z, value.W);
}
