using Game.Variables;

namespace Game.Ads;

/// <summary>How many films of one placement may still be watched before its limit is reset.</summary>
public sealed class AdLimitCountTrackerVariable : IntVariable;

/// <summary>When the limit of one placement was last reset, by the device's clock.</summary>
public sealed class AdLimitCooldownTrackerVariable : DateTimeVariable
{
    public void ResetTracker() => Value = Clock.UtcNow;

    /// <summary>Only asking opens no window: that would leave it without any views.</summary>
    public TimeSpan GetTimePassedSinceLastReset() => Clock.UtcNow - Value ?? TimeSpan.Zero;

    public override string ToString() => $"{Name}: Available - Time since last Reset:{GetTimePassedSinceLastReset()} ";
}
