namespace Engine.Animation;

/// <summary>How a movement gathers and loses speed.</summary>
public enum Ease
{
    /// <summary>What a tween does unless told otherwise: <see cref="QuadOut"/>.</summary>
    Default,
    Linear,
    SineIn, SineOut, SineInOut,
    QuadIn, QuadOut, QuadInOut,
    CubicIn, CubicOut, CubicInOut,
    QuintIn, QuintOut, QuintInOut,
    ExpoIn, ExpoOut, ExpoInOut,
    CircIn, CircOut, CircInOut,
    BackIn, BackOut, BackInOut,
    BounceIn, BounceOut, BounceInOut,
}

public static class Eases
{
    /// <summary>Maps the share of time that has passed to the share of the way that is done.</summary>
    public static float At(this Ease ease, float time)
    {
        if (time <= 0) return 0;
        if (time >= 1) return 1;
        if (ease == Ease.Default) ease = Ease.QuadOut;
        if (ease == Ease.Linear) return time;
        int place = ease - Ease.SineIn;
        Ease family = Ease.SineIn + place / 3 * 3;
        return (place % 3) switch
        {
            0 => In(family, time),
            1 => 1 - In(family, 1 - time),
            _ => time < 0.5f ? In(family, time * 2) / 2 : 1 - In(family, 2 - time * 2) / 2,
        };
    }

    private static float In(Ease family, float t) => family switch
    {
        Ease.SineIn => 1 - MathF.Cos(t * MathF.PI / 2),
        Ease.QuadIn => t * t,
        Ease.CubicIn => t * t * t,
        Ease.QuintIn => t * t * t * t * t,
        Ease.ExpoIn => t <= 0 ? 0 : MathF.Pow(2, 10 * (t - 1)),
        Ease.CircIn => 1 - MathF.Sqrt(Math.Max(0, 1 - t * t)),
        Ease.BackIn => t * t * (2.70158f * t - 1.70158f),
        _ => 1 - Bounced(1 - t),
    };

    /// <summary>A ball dropped onto the end of the way: four arcs, each a quarter as high as the one before.</summary>
    private static float Bounced(float t)
    {
        const float steepness = 7.5625f, unit = 1 / 2.75f;
        return t switch
        {
            < unit => steepness * t * t,
            < 2 * unit => Arc(t - 1.5f * unit, 0.75f),
            < 2.5f * unit => Arc(t - 2.25f * unit, 0.9375f),
            _ => Arc(t - 2.625f * unit, 0.984375f),
        };

        static float Arc(float fromTop, float low) => steepness * fromTop * fromTop + low;
    }
}
