namespace Game.Notifications;

/// <summary>The device's part of reminders. It is called on the main thread.</summary>
public interface INotificationsPlugin
{
    bool AreNotificationsEnabled();
    void SetListener(NotificationsDataReceiver listener);
    void SetupChannelsDefinitions(IReadOnlyList<ChannelDefinition> channels);
    void SetupGroupDefinitions(IReadOnlyList<GroupDefinition> groups);
    /// <summary>Shows it after the delay, unless <see cref="CancelAll"/> comes first.</summary>
    void Schedule(NotificationData notification, int secondsDelay);
    void CancelAll();
}

/// <summary>Is told, on any thread, the payload of a notification that the player opened.</summary>
public interface NotificationsDataReceiver
{
    void OnReceivedLocalNotification(string jsonString);
    void OnReceivedRemoteNotification(string jsonString);
}

public sealed record NotificationData(
    int NotificationId, string MessageId, string Text, string Payload, string SoundFileName, string GroupName, string ChannelId,
    string Title, string SummaryText, int Priority, bool IsStackable, bool IsRemoteNotification = false);

/// <summary>A kind of notification that the player can switch off.</summary>
public sealed record ChannelDefinition(
    string Id, string Name, string Description, string LockScreenVisibility, string Importance, bool VibrationIsEnabled, bool SupportsBadges);

/// <summary>Notifications that are shown together.</summary>
public sealed record GroupDefinition(
    string GroupName, string SummaryText, int Priority, bool IsStackable, string SmallIconResourceName, string LargeIconResourceName);
