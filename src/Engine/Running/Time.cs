namespace Engine.Running;

/// <summary>Game time, in seconds. All readings stay the same within a frame.</summary>
public static class Time
{
    private sealed class State
    {
        public double Now, RealNow;
        public float Delta, RealDelta;
        public float Scale = 1, FixedStep = 0.02f, MaximumStep = 1 / 3f;
        public int Frame;
    }

    private static readonly PerRun<State> state = new(static () => new State());

    /// <summary>Scaled seconds since the start.</summary>
    public static float Now => (float)state.Value.Now;
    /// <summary>Scaled seconds of this frame, at most <see cref="MaximumStep"/> times <see cref="Scale"/>.</summary>
    public static float Delta => state.Value.Delta;
    /// <summary>Unscaled seconds since the start, as of the beginning of this frame.</summary>
    public static float RealNow => (float)state.Value.RealNow;
    public static float RealDelta => state.Value.RealDelta;
    public static int Frame => state.Value.Frame;

    public static float Scale
    {
        get => state.Value.Scale;
        set => state.Value.Scale = Math.Max(0, value);
    }

    public static float FixedStep
    {
        get => state.Value.FixedStep;
        set => state.Value.FixedStep = value;
    }

    public static float MaximumStep
    {
        get => state.Value.MaximumStep;
        set => state.Value.MaximumStep = value;
    }

    internal static double PreciseNow => state.Value.Now;
    internal static double PreciseRealNow => state.Value.RealNow;

    internal static void Advance(double realNow)
    {
        State time = state.Value;
        time.RealDelta = (float)Math.Max(0, realNow - time.RealNow);
        time.RealNow = Math.Max(time.RealNow, realNow);
        time.Delta = Math.Min(time.RealDelta, time.MaximumStep) * time.Scale;
        time.Now += time.Delta;
        time.Frame++;
    }
}
