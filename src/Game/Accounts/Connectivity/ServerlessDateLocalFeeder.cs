using Game.Core.Clocks;

namespace Game.Accounts.Connectivity;

/// <summary>The device's two clocks.</summary>
public abstract class ServerlessDateLocalFeeder : DataAsset
{
    /// <summary>The time on the wall, which the player can set.</summary>
    public abstract DateTime GetLocalTimestamp();

    /// <summary>The time since the device started.</summary>
    public abstract TimeSpan GetDeviceTicks();
}

public sealed class DefaultServerlessDateLocalFeeder : ServerlessDateLocalFeeder
{
    public override DateTime GetLocalTimestamp() => Clock.LocalNow;
    public override TimeSpan GetDeviceTicks() => TimeSpan.FromMilliseconds(SystemTime.UptimeSinceBoot());
}
