/*
 * Queues one client_init event, which joins the list of installed sharing apps with the
 * fingerprint, the notification setting and the push token.
 */
using Game.Analytics.Events;
using Game.Core;
using Game.Menus.Sharing;
using Game.Notifications;
using Game.Variables;

namespace Game.Reporting;

/// <summary>Adds to the device's facts what the game knows of it.</summary>
public sealed class ClientInitImplementation : ClientInitAsset
{
    [Field] private StringVariable pushToken;

    public override void Queue()
    {
        string[] installedApps = [.. from app in NativeAppShareResources.Instance.Providers where app.IsAppInstalled() select app.AppTrackingId];
        // The event gets true or null from this, never false: a player with no notification type
        // enabled is passed as null.
        bool mayNotify = NotificationsService.Instance.Options.GetEnabledNotifications() != NotificationType.None;
        new TallyonEvent("client_init") { ["installed_apps"] = installedApps }
            .WithUnlessEmpty("fingerprint", AppInfo.GetFingerprint())
            .WithOptional("notifications_enabled", mayNotify ? true : null)
            .WithUnlessEmpty("push_token", pushToken.Value)
            .Queue();
    }
}
