/*
 * Holds the channels of table_notificationChannels.json by string key; NotificationDefinitions
 * rows point to them through ChannelId, and an observer type is declared for them.
 */
namespace Game.Configuration.Tables;

/// <summary>The kinds of notifications that a player can switch off one by one.</summary>
[TableSchema("notificationChannels", typeof(NotificationChannel))]
public sealed class NotificationChannels : Table<string, NotificationChannel>;

public sealed class NotificationChannel
{
    /// <summary>
    /// Definitions name a channel by this value, so renaming one here means changing each ChannelId
    /// that uses it.
    /// </summary>
    [PrimaryKey] public string Key { get; private set; }
    public string Name { get; private set; }
    public string Description { get; private set; }
    public string Importance { get; private set; }
    public string LockScreenVisibility { get; private set; }
    public bool VibrationIsEnabled { get; private set; }
    public bool SupportsBadges { get; private set; }
}

public sealed class NotificationChannelsConfigObserver : EntityObserver<NotificationChannels, NotificationChannel, string>;
