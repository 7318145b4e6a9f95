/*
 * Asks the device for notification permission as the popup closes, and on the closed event queues
 * an analytics step marked allowed or denied.
 */
using Game.Analytics.Events;
using Game.Notifications;
using Game.UI.Popups;

namespace Game.Tutorial.Popups;

/// <summary>Tells of the reminders, and then asks the device to allow them.</summary>
public sealed class FTUENotificationsPopup : Popup
{
    [Field] private NotificationsEnabledImplementation notificationsEnabled;
    [Field] private NotificationsStep step;
    [Field] private NotificationsAction allowed, denied;

    public override void ShowPopup()
    {
        // The options are read when the event fires, not when the popup opens.
        OnPopupClosedEvent += () => notificationsEnabled.QueueWithParameters(
            step, NotificationsService.Instance.Options.GetEnabledNotifications() == NotificationType.None ? denied : allowed);
        base.ShowPopup();
    }

    public override void ClosePopup()
    {
        // Without a PoolLocalNotifications instance nothing is asked, and the popup still closes.
        if (PoolLocalNotifications.Instance != null) PoolLocalNotifications.Instance.RequestPermissions();
        base.ClosePopup();
    }
}
