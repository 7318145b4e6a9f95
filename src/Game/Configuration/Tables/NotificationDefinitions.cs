/*
 * Describes each notification in a row of table_notificationDefinitions.json, held by string key,
 * with its text, delay and platform details. Each row names a group and a channel, which ties this
 * table to NotificationGroups and NotificationChannels.
 */
namespace Game.Configuration.Tables;

/// <summary>The notifications that call players back.</summary>
[TableSchema("notificationDefinitions", typeof(NotificationDefinition))]
public sealed class NotificationDefinitions : Table<string, NotificationDefinition>;

public sealed class NotificationDefinition
{
    [PrimaryKey] public string Key { get; private set; }
    public int NotificationId { get; private set; }
    public string MessageId { get; private set; }
    public string Text { get; private set; }
    public int SecondsDelay { get; private set; }
    public bool ApplySafeTimespan { get; private set; }
    public string SoundFileName { get; private set; }
    /// <summary>
    /// GetTableDependencies collects the table type from this attribute and from the one on
    /// ChannelId, so both tables count as ones that this table refers to.
    /// </summary>
    [ForeignKey(typeof(NotificationGroups))] public string GroupName { get; private set; }
    [ForeignKey(typeof(NotificationChannels))] public string ChannelId { get; private set; }
    public string AndroidTitle { get; private set; }
    public string AndroidSummary { get; private set; }
    public int AndroidPriority { get; private set; }
    public bool AndroidIsStackable { get; private set; }
    public string IOSCategory { get; private set; }
    public string IOSThreadIdentifier { get; private set; }
    public int IOSRepeatInterval { get; private set; }
}

public sealed class NotificationsConfigEntityObserver : EntityObserver<NotificationDefinitions, NotificationDefinition, string>;
