/*
 * Holds the groups of table_notificationGroups.json by string key, with an observer type;
 * NotificationDefinitions rows refer to them through GroupName.
 */
namespace Game.Configuration.Tables;

/// <summary>Notifications that stack into one.</summary>
[TableSchema("notificationGroups", typeof(NotificationGroup))]
public sealed class NotificationGroups : Table<string, NotificationGroup>;

public sealed class NotificationGroup
{
    /// <summary>
    /// GroupName in NotificationDefinitions holds this value, so a changed key must be changed
    /// there too.
    /// </summary>
    [PrimaryKey] public string Key { get; private set; }
    public string SummaryText { get; private set; }
    public int Priority { get; private set; }
    public bool IsStackable { get; private set; }
    public string SmallIconAndroid { get; private set; }
    public string LargeIconAndroid { get; private set; }
}

public sealed class NotificationGroupsConfigObserver : EntityObserver<NotificationGroups, NotificationGroup, string>;
