using System.Collections;
using System.Globalization;
using Game.Analytics.Sessions;
using Game.App;
using Game.Configuration;
using Game.Configuration.Tables;
using Game.Variables;

namespace Game.Notifications;

/// <summary>
/// Finds the message of the reminder that the player came by, for the session's first event to name. It runs before the reminders
/// are reported and forgotten.
/// </summary>
public sealed class SetLaunchNotificationIdOperation : LoadOperation
{
    [Field] private ScheduledNotificationsData scheduledNotificationsData;
    [Field] private StringVariable launchNotificationId;
    [Field] private StringVariable launchMessageId;
    [Field] private TallyonBusinessLayer sessions;

    protected override IEnumerator LoadInternalEnumerator()
    {
        if (scheduledNotificationsData.ScheduledNotifications?.FirstOrDefault(entry => entry.NotificationId == launchNotificationId.Value) is { } opened)
            launchMessageId.Value = opened.MessageId;
        launchNotificationId.Subscribe(this, OnOpenedLater);
        yield break;
    }

    /// <summary>A desktop shows a reminder when the game is back already. Opening it then begins the session that names it.</summary>
    private void OnOpenedLater(string notificationId)
    {
        NotificationDefinition opened = ConfigurationService.Get<NotificationDefinitions>()?.Values
            .FirstOrDefault(row => row.NotificationId.ToString(CultureInfo.InvariantCulture) == notificationId);
        if (opened == null) return;
        launchMessageId.Value = opened.MessageId;
        if (sessions.RestartSession()) launchMessageId.Value = "";
    }
}
