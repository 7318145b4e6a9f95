/*
 * Converts configuration rows into reminders, channel definitions and group definitions.
 * NotificationFromConfig makes one reminder and translates its texts at that moment. SetupChannels
 * and SetupGroups each read a whole table, log its rows and hand over the finished list in a
 * single call, so the configuration should be loaded before they run.
 */
using Game.Configuration;
using Game.Configuration.Tables;
using Game.Localization;

namespace Game.Notifications;

/// <summary>Turns the tables of notifications into what the device takes.</summary>
public static class NotificationsSetup
{
    /// <summary>The row as a reminder in the language of the moment; nothing while its table cannot be read.</summary>
    public static Notification NotificationFromConfig(this NotificationsConfigEntityObserver observer) => observer.Entity is not { } row ? null : new()
    {
        NotificationId = row.NotificationId,
        MessageId = row.MessageId,
        SecondsDelay = row.SecondsDelay,
        ApplySafeTimespan = row.ApplySafeTimespan,
        Text = LocalizationService.GetLocalizedText(row.Text),
        SoundFileName = row.SoundFileName,
        AndroidTitle = LocalizationService.GetLocalizedText(row.AndroidTitle),
        AndroidSummaryText = LocalizationService.GetLocalizedText(row.AndroidSummary),
        AndroidGroupName = row.GroupName,
        AndroidChannelId = row.ChannelId,
        AndroidIsStackable = row.AndroidIsStackable,
        AndroidPriority = (NotificationPriorityAndroid)row.AndroidPriority,
    };

    /// <summary>
    /// Collects all channels before handing them over. A table that is not there counts as one
    /// without rows, so an empty list is handed over then.
    /// </summary>
    internal static void SetupChannels()
    {
        List<ChannelDefinition> channels = [];
        foreach (NotificationChannel row in ConfigurationService.Get<NotificationChannels>()?.Values.AsEnumerable() ?? [])
        {
            // The key becomes the channel's id, so a row without one cannot be declared.
            if (string.IsNullOrEmpty(row.Key)) continue;
            Log.Info($"NOTIFICATION CHANNEL DATA - id: {row.Key} - nameTag: {row.Name} - descriptionTag: {row.Description}"
                + $" - lockScreenVisibility: {row.LockScreenVisibility} - importance: {row.Importance}"
                + $" - vibration: {row.VibrationIsEnabled} - supportBadge: {row.SupportsBadges}");
            // Name and description are never null in a definition; a missing one becomes an empty
            // text. They are not translated here.
            channels.Add(new(row.Key, row.Name ?? "", row.Description ?? "", row.LockScreenVisibility, row.Importance, row.VibrationIsEnabled, row.SupportsBadges));
        }
        NotificationsService.Plugin?.SetupChannelsDefinitions(channels);
    }

    /// <summary>
    /// Works like SetupChannels, but takes every row, including one without a key, and passes its
    /// texts unchanged.
    /// </summary>
    internal static void SetupGroups()
    {
        List<GroupDefinition> groups = [];
        foreach (NotificationGroup row in ConfigurationService.Get<NotificationGroups>()?.Values.AsEnumerable() ?? [])
        {
            Log.Info($"NOTIFICATION GROUP DATA - groupName: {row.Key} - summary: {row.SummaryText} - groupPriority: {row.Priority} - isStackable: {row.IsStackable}");
            // The arguments go by position, and the key becomes the group name. Summary and icon
            // names are all texts, so swapping them would still compile.
            groups.Add(new(row.Key, row.SummaryText, row.Priority, row.IsStackable, row.SmallIconAndroid, row.LargeIconAndroid));
        }
        NotificationsService.Plugin?.SetupGroupDefinitions(groups);
    }
}
