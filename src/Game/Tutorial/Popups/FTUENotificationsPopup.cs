using Game.Notifications;
using Game.UI.Popups;

namespace Game.Tutorial.Popups;

/// <summary>Tells of the reminders, and then asks the device to allow them.</summary>
public sealed class FTUENotificationsPopup : Popup
{
    public override void ClosePopup()
    {
        if (PoolLocalNotifications.Instance != null) PoolLocalNotifications.Instance.RequestPermissions();
        base.ClosePopup();
    }
}
