/*
 * Works out which reminders are due, as a lazy sequence: each condition is checked only when the
 * caller gets to it. For the parcel and the lives, the delay is calculated at that moment and put
 * into a copy of the configured notification.
 */
using Game.Configuration.Tables;
using Game.Economy.Lives;
using Game.Notifications;
using Game.Progression.DailyBonus;
using Game.Progression.StarRoad;

namespace Game.Map;

/// <summary>Reminds the player of what waits on the map: the next parcel, prizes that were left, and lives that are back.</summary>
public sealed class LocalNotificationsRewardsHandler : LocalNotificationsLogicHandler
{
    [Field] private NotificationsConfigEntityObserver dailyBonusNotificationConfig, collectNotificationConfig, livesFullNotificationConfig;
    [Field] private DailyBonusOperation dailyBonusOperation;
    [Field] private StarRoadSystem starRoad;

    public override IEnumerable<Notification> NotificationsToSchedule()
    {
        // The copy needs something to copy from, so without a configured notification this
        // reminder is left out.
        if (dailyBonusNotificationConfig.NotificationFromConfig() is { } parcel)
            yield return parcel with { SecondsDelay = dailyBonusOperation.GetNextNotificationTimeInSeconds() };

        // One reminder covers both sources, even if prizes wait in each.
        if (starRoad.HasPrizeToCollect() || SagaMapService.Instance.HasWorldTourRewardsToCollect())
            yield return collectNotificationConfig.NotificationFromConfig();

        // Full lives need no reminder. The cast cuts off fractions: 90.7 would become 90.
        if (!LivesService.Instance.IsFull && livesFullNotificationConfig.NotificationFromConfig() is { } lives)
            yield return lives with { SecondsDelay = (int)LivesService.Instance.TimeForFullRefillSeconds };
    }
}
