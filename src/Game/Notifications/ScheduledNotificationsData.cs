/*
 * Keeps a list of reminders, each stamped with the local clock time at which it falls due, so that
 * a later reader can ask which have triggered and then empty the list.
 */
using System.Globalization;
using Game.Variables;

namespace Game.Notifications;

/// <summary>The reminders that were left with the device when the game was last put away.</summary>
public class ScheduledNotificationsData : BaseVariable
{
    [Field] private List<ScheduledNotificationData> scheduledNotifications = [];

    public IReadOnlyList<ScheduledNotificationData> ScheduledNotifications => scheduledNotifications;

    /// <summary>
    /// The delay counts from the moment of the call: 90 seconds added at 12:00:00 store the ticks
    /// of 12:01:30.
    /// </summary>
    public void AddNotification(int notificationId, string messageId, float secondsDelay) =>
        (scheduledNotifications ??= []).Add(new(messageId, notificationId, Clock.LocalNow.AddSeconds(secondsDelay)));

    public void Clear() => scheduledNotifications = [];

    public override void ResetVariable() => Clear();
}

[Fields]
public sealed class ScheduledNotificationData
{
    [Field] private string messageId = "";
    [Field] private string notificationId = "";
    [Field] private long triggerTimeTicks;

    public ScheduledNotificationData() { }

    public ScheduledNotificationData(string messageId, int notificationId, DateTime localTime)
    {
        this.messageId = messageId;
        // Invariant digits, because the launch operation compares this text with the id of the
        // reminder that was opened.
        this.notificationId = notificationId.ToString(CultureInfo.InvariantCulture);
        triggerTimeTicks = localTime.Ticks;
    }

    public string MessageId => messageId;
    public string NotificationId => notificationId;

    public bool HasTriggered() => Clock.LocalNow.Ticks >= triggerTimeTicks;
}
