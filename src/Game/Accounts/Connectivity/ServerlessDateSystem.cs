namespace Game.Accounts.Connectivity;

/// <summary>One moment on three clocks: the server's, the device's, and the time since the device started, which nobody can set.</summary>
public readonly record struct ServerlessTimestamp(DateTime ServerTimestamp, DateTime LocalTimestamp, TimeSpan DeviceTicks)
{
    public ServerlessTimestamp Add(TimeSpan offset) => new(ServerTimestamp + offset, LocalTimestamp + offset, DeviceTicks + offset);
}

/// <summary>Ties the network's time to the device's clocks, so that it can be told later without asking.</summary>
public sealed class ServerlessDateSystem : DataAsset
{
    [Field] private ServerlessDateLocalFeeder localDateFeeder;

    private readonly List<ServerlessDateTracker> trackers = [];

    public ServerlessTimestamp LastOnlineTimestamp { get; set; }
    public bool HasOnlineStamp { get; set; }
    public DateTime LocalTimestamp => localDateFeeder != null ? localDateFeeder.GetLocalTimestamp() : default;
    public TimeSpan DeviceTicks => localDateFeeder != null ? localDateFeeder.GetDeviceTicks() : default;

    public void SetLocalDateFeeder(ServerlessDateLocalFeeder feeder) => localDateFeeder = feeder;
    public void RegisterTracker(ServerlessDateTracker tracker) => trackers.Add(tracker);
    public void UnregisterTracker(ServerlessDateTracker tracker) => trackers.Remove(tracker);

    /// <summary>Takes the network's time of this very moment.</summary>
    public void RegisterOnlineTimestampAnchor(DateTime timestamp)
    {
        if (localDateFeeder == null) return;
        LastOnlineTimestamp = new(timestamp, LocalTimestamp, DeviceTicks);
        HasOnlineStamp = true;
        foreach (ServerlessDateTracker tracker in trackers.ToArray()) tracker.OnServerUpdatedOnlineTimestamp();
    }
}
