using System.Collections;
using Game.App;
using Game.Variables;

namespace Game.Notifications;

/// <summary>Finds the message of the reminder that the player came by. It runs before the reminders are reported and forgotten.</summary>
public sealed class SetLaunchNotificationIdOperation : LoadOperation
{
    [Field] private ScheduledNotificationsData scheduledNotificationsData;
    [Field] private StringVariable launchNotificationId;
    [Field] private StringVariable launchMessageId;

    private ScheduledNotificationData[] atStart = [];

    protected override IEnumerator LoadInternalEnumerator()
    {
        atStart = [.. scheduledNotificationsData.ScheduledNotifications];
        launchNotificationId.Follow(this, FindMessage); // on a desktop the reminder may be opened when the start is long over
        yield break;
    }

    private void FindMessage(string notificationId)
    {
        if (Array.Find(atStart, entry => entry.NotificationId == notificationId) is { } opened) launchMessageId.Value = opened.MessageId;
    }
}
