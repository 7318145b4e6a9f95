using System.Collections;
using Game.Analytics.Events;
using Game.App;
using Game.Players;
using Game.Variables;

namespace Game.Notifications;

/// <summary>Reports the reminders that came due while the player was away, and forgets all. It runs after analytics have started.</summary>
public sealed class SendNotificationAnalyticsOperation : LoadOperation
{
    [Field] private PlayerData playerData;
    [Field] private ScheduledNotificationsData scheduledNotificationsData;
    [Field] private GameNotificationsImplementation gameNotificationsImplementation;
    [Field] private StringVariable notificationId;

    public void QueueScheduledNotifications()
    {
        if (!playerData.HasLoadedOnce || scheduledNotificationsData.ScheduledNotifications is not { Count: > 0 } scheduled) return;
        // Closing the window both pauses and quits, so each reminder may be listed twice.
        foreach (ScheduledNotificationData due in scheduled.Where(static entry => entry.HasTriggered())
            .DistinctBy(static entry => (entry.NotificationId, entry.MessageId)))
        {
            notificationId.Value = due.MessageId;
            gameNotificationsImplementation.Queue();
        }
        scheduledNotificationsData.Clear();
        playerData.Save();
    }

    protected override IEnumerator LoadInternalEnumerator()
    {
        QueueScheduledNotifications();
        yield return null;
    }
}

/// <summary>Has the reminders reported when the player comes back to a running game.</summary>
public sealed class ScheduledNotificationsHandler : Behaviour
{
    [Field] private SendNotificationAnalyticsOperation sendNotificationAnalyticsOperation;

    private bool isPaused;

    protected override void Paused(bool paused)
    {
        isPaused = paused;
        Report();
    }

    protected override void Focused(bool focused)
    {
        if (focused) Report();
    }

    /// <summary>Before the start has come so far, and while the game is away, the events would be refused.</summary>
    private void Report()
    {
        if (!isPaused && sendNotificationAnalyticsOperation.IsReady) sendNotificationAnalyticsOperation.QueueScheduledNotifications();
    }
}
