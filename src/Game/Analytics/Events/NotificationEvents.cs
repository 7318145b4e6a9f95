using Game.Variables;

namespace Game.Analytics.Events;

/// <summary>A reminder came due while the player was away.</summary>
public sealed class GameNotificationsImplementation : DataAsset
{
    [Field] private StringVariable notificationId;

    public void Queue() => new TallyonEvent("game_notifications") { ["notification_id"] = notificationId.Value }.Queue();
}

/// <summary>The player was asked whether the game may remind them, or has answered.</summary>
public sealed class NotificationsEnabledImplementation : DataAsset
{
    public void QueueWithParameters(NotificationsStep step, NotificationsAction action = null) =>
        new TallyonEvent("notifications_enabled") { ["step"] = step?.Name ?? "" }.WithOptional("action", action?.Name).Queue();
}
