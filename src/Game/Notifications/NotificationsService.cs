using Game.Core;

namespace Game.Notifications;

[Flags]
public enum NotificationType { None = 0, Badge = 1, Sound = 2, Alert = 4 }

/// <summary>Hears of notifications that the player opened, and reads them from the service's lists.</summary>
public interface LaunchingDataListener
{
    void OnLocalNotificationReceived();
    void OnRemoteNotificationReceived();
}

/// <summary>What the player allows.</summary>
public sealed class NotificationsOptions
{
    public NotificationType GetEnabledNotifications() =>
        NotificationsPlugin.AreNotificationsEnabled() ? NotificationType.Badge | NotificationType.Sound | NotificationType.Alert : NotificationType.None;
}

/// <summary>Takes in, on the main thread, which notifications the player opened, and keeps that until somebody listens.</summary>
public sealed class NotificationsService : Behaviour
{
    private static readonly PerRun<NotificationsService> instance = new();

    private readonly List<string> local = [], remote = [];
    private LaunchingDataListener listener;
    private bool hasUntoldNews;

    public static NotificationsService Instance => instance.Value;

    public NotificationsOptions Options { get; } = new();
    /// <summary>Payloads, in the order of their arrival.</summary>
    public IReadOnlyList<string> ReceivedLocalNotifications => local;
    public IReadOnlyList<string> ReceivedRemoteNotifications => remote;

    /// <summary>What arrived while nobody listened is told at once.</summary>
    public void SetLaunchingDataListener(LaunchingDataListener launchingDataListener)
    {
        listener = launchingDataListener;
        if (listener == null || !hasUntoldNews) return;
        hasUntoldNews = false;
        if (local.Count > 0) listener.OnLocalNotificationReceived();
        if (remote.Count > 0) listener.OnRemoteNotificationReceived();
    }

    public void InvalidateReceivedNotificationsData()
    {
        local.Clear();
        remote.Clear();
    }

    // The plug-in calls these on any thread.
    public void OnReceivedLocalNotification(string jsonString) => Receive(local, jsonString, static heard => heard.OnLocalNotificationReceived());
    public void OnReceivedRemoteNotification(string jsonString) => Receive(remote, jsonString, static heard => heard.OnRemoteNotificationReceived());

    protected override void Initialize()
    {
        instance.Value = this;
        NotificationsPlugin.SetListener(this);
    }

    protected override void Teardown() => instance.Value = null;

    private void Receive(List<string> payloads, string payload, Action<LaunchingDataListener> tell) => EngineThreadDispatcher.Invoke(() =>
    {
        payloads.Add(payload);
        if (listener == null) hasUntoldNews = true;
        else tell(listener);
    }, runImmediately: false);
}
