namespace Engine.Running;

/// <summary>The host's clocks, read live. A test may move them.</summary>
public static class Clock
{
    public static DateTime UtcNow => Run.Host.UtcNow;
    public static DateTime LocalNow => Run.Host.LocalNow;
    /// <summary>Seconds on a clock that never jumps and counts while the game sleeps.</summary>
    public static double Seconds => Run.Host.Seconds;
}
