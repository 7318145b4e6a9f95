using Game.Core.Clocks;

namespace Game.Variables;

[Fields]
public struct CooldownTime(int hours, int minutes, int seconds)
{
    [Field] private int hours = hours;
    [Field] private int minutes = minutes;
    [Field] private int seconds = seconds;

    public readonly TimeSpan Length => new(hours, minutes, seconds);
}

/// <summary>The start of a time of waiting, which only a time server's clock can end.</summary>
public class ServerCooldownVariable : DateTimeVariable
{
    [Field(Saved = false)] private CooldownTime cooldownTime;

    private static DateTimeInfo Now => TimeService.Instance.GetCurrentTime();

    /// <summary>Starts the waiting.</summary>
    public void Reset() => Value = Now.UtcNow;

    /// <summary>True if nothing was started, unless by a clock that was ahead; never while the time is the device's.</summary>
    public bool HasExpired() =>
        Value is not { } start || TimeService.Instance.IsReliable && (start > Now.UtcNow || Now.UtcNow - start >= GetCooldownTime());

    /// <summary>Negative once it is over.</summary>
    public TimeSpan TimeLeft() => Value is { } start ? GetCooldownTime() - (Now.UtcNow - start) : TimeSpan.Zero;

    public TimeSpan GetCooldownTime() => cooldownTime.Length;

    public void SetCooldownTime(int hours, int minutes, int seconds) => cooldownTime = new(hours, minutes, seconds);
}
