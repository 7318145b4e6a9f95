using Engine.Running;
using Game.Core.Network;
using Services.StandIns;

namespace Services.NetworkTime;

/// <summary>A time server on this machine. It opens its socket when it is first asked.</summary>
public sealed class TimeStandIn : StandIn
{
    private Lazy<LocalTimeServer> server;

    /// <summary>How far its time is ahead of the device's.</summary>
    public TimeSpan Ahead { get; set; }

    protected override void Connect()
    {
        server = new(() => new(TellTime));
        NetworkSettings.Instance.SetTimeServer(() => ("127.0.0.1", server.Value.Port));
    }

    protected override void OnAssetDestroyed()
    {
        base.OnAssetDestroyed();
        if (server.IsValueCreated) server.Value.Dispose();
    }

    private async Task<DateTime?> TellTime()
    {
        await Delay().ConfigureAwait(false);
        return Condition is Condition.Failing or Condition.Offline ? null : Clock.UtcNow + Ahead;
    }
}
