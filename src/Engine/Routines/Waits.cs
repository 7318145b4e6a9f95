namespace Engine.Routines;

/// <summary>Something a routine can wait for, such as a load.</summary>
public interface IWait
{
    bool IsDone { get; }
}

/// <summary>Waits until everything else of this frame has moved and been laid out.</summary>
public sealed class WaitEndOfFrame;

/// <summary>Waits in game time. May be reused, also by several routines at once.</summary>
public sealed class WaitSeconds(float seconds)
{
    public float Seconds { get; } = seconds;
}

/// <summary>Waits in real time, whatever the time scale.</summary>
public sealed class WaitRealSeconds(float seconds)
{
    public float Seconds { get; } = seconds;
}

/// <summary>Waits until a condition holds; it is tested once a frame.</summary>
public sealed class WaitUntil(Func<bool> condition) : IWait
{
    public bool IsDone => condition();
}
