namespace Game.Accounts.Connectivity;

/// <summary>Follows one moment, and estimates the server's time. One that is to outlive the run overrides the five hooks of storage.</summary>
public class ServerlessDateTracker : DataAsset
{
    private ServerlessDateSystem system;
    private ServerlessTimestamp timeStampData;

    /// <summary>Raised when the network has told the time anew.</summary>
    public event Action OnTimeChange;

    public bool HasTimeStampData { get; set; }

    /// <summary>The tracked moment, as well as it is known.</summary>
    public DateTime LastEventTimestamp =>
        HasMoment() ? timeStampData.ServerTimestamp
        : HasStoredOfflineTimestamp() ? GetStoredOfflineTimeStamp()
        : HasStoredOnlineTimestamp() ? GetStoredOnlineTimeStamp()
        : system.LocalTimestamp;

    public bool HasStoredTimestamp() => HasStoredOnlineTimestamp() || HasStoredOfflineTimestamp();

    public void RegisterSystem(ServerlessDateSystem newSystem)
    {
        if (system != null) system.UnregisterTracker(this);
        system = newSystem;
        if (system != null) system.RegisterTracker(this);
        ResetTimeStamp();
    }

    public void OnServerUpdatedOnlineTimestamp()
    {
        ResetTimeStamp();
        OnTimeChange?.Invoke();
    }

    /// <summary>Takes up the stored moment again, if the server's time is known.</summary>
    public void ResetTimeStamp()
    {
        HasTimeStampData = HasStoredOnlineTimestamp() && system != null && system.HasOnlineStamp;
        if (!HasTimeStampData) return;
        ServerlessTimestamp now = Now();
        timeStampData = now.Add(GetStoredOnlineTimeStamp() - now.ServerTimestamp);
    }

    /// <summary>From now on follows the moment that lies so many milliseconds ahead.</summary>
    public void TrackMoment(long offsetMs)
    {
        if (system == null) return;
        timeStampData = Now().Add(TimeSpan.FromMilliseconds(offsetMs));
        HasTimeStampData = system.HasOnlineStamp;
        StoreTimestamp(HasTimeStampData ? timeStampData.ServerTimestamp : timeStampData.LocalTimestamp, HasTimeStampData);
    }

    public void StoreTimestamp(DateTime serverDateTime, bool isOnline)
    {
        if (isOnline) LocallyStoreTimestamp(timeStampData.LocalTimestamp, false);
        LocallyStoreTimestamp(serverDateTime, isOnline);
    }

    /// <summary>The server's time now; without a moment to follow, the last that was stored.</summary>
    public DateTime GetServerDateEstimate() => HasMoment() ? GetServerDateEstimate(false) : LastEventTimestamp;

    public DateTime GetServerDateEstimate(bool includeLead)
    {
        if (system == null) return Clock.LocalNow;
        if (!system.HasOnlineStamp) return system.LocalTimestamp;
        ServerlessTimestamp anchor = system.LastOnlineTimestamp;
        TimeSpan elapsed = system.DeviceTicks - anchor.DeviceTicks;
        if (elapsed < TimeSpan.Zero) return anchor.ServerTimestamp; // the device was restarted
        return anchor.ServerTimestamp + elapsed + (includeLead ? GetServerLead() : TimeSpan.Zero);
    }

    /// <summary>How far the device's clock ran ahead of the server's between the anchor and the tracked moment.</summary>
    public TimeSpan GetServerLead()
    {
        if (!HasTimeStampData) return TimeSpan.Zero;
        ServerlessTimestamp anchor = system.LastOnlineTimestamp;
        TimeSpan lead = timeStampData.LocalTimestamp - anchor.LocalTimestamp - (timeStampData.ServerTimestamp - anchor.ServerTimestamp);
        return lead > TimeSpan.Zero ? lead : TimeSpan.Zero;
    }

    protected virtual bool HasStoredOnlineTimestamp() => false;
    protected virtual bool HasStoredOfflineTimestamp() => false;
    protected virtual DateTime GetStoredOfflineTimeStamp() => Clock.LocalNow;
    protected virtual DateTime GetStoredOnlineTimeStamp() => Clock.LocalNow;
    protected virtual void LocallyStoreTimestamp(DateTime serverDateTime, bool isOnline) { }

    protected override void OnAssetDisabled()
    {
        if (system != null) system.UnregisterTracker(this);
    }

    private ServerlessTimestamp Now() => new(GetServerDateEstimate(false), system.LocalTimestamp, system.DeviceTicks);

    private bool HasMoment()
    {
        if (!HasTimeStampData && system.HasOnlineStamp) ResetTimeStamp();
        return HasTimeStampData;
    }
}
