using Game.Configuration.Tables;

namespace Game.Notifications;

/// <summary>Knows some reasons to come back.</summary>
public abstract class LocalNotificationsLogicHandler : DataAsset
{
    public abstract IEnumerable<Notification> NotificationsToSchedule();
}

/// <summary>The postcards that come after so many days away.</summary>
public sealed class LocalNotificationsRetentionHandler : LocalNotificationsLogicHandler
{
    [Field] private NotificationsConfigEntityObserver[] retentionNotifications = [];

    public override IEnumerable<Notification> NotificationsToSchedule() => retentionNotifications.Select(NotificationRows.NotificationFromConfig);
}
