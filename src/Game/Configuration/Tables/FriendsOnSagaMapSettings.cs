/*
 * Gives the map's friend display its numbers from table_friendsOnSagaMapSettings.json, as rows by
 * string key.
 */
namespace Game.Configuration.Tables;

/// <summary>How friends show on the map.</summary>
[TableSchema("friendsOnSagaMapSettings", typeof(FriendsOnSagaMapSetting))]
public sealed class FriendsOnSagaMapSettings : Table<string, FriendsOnSagaMapSetting>;

/// <summary>
/// Must stay a class with a public parameterless constructor: Table needs both to create rows and
/// change them in place.
/// </summary>
public sealed class FriendsOnSagaMapSetting
{
    [PrimaryKey] public string Key { get; private set; }
    public int PictureSize { get; private set; }
    public int UpdateFriendsInterval { get; private set; }
    public int MaximumFriendsPerLevel { get; private set; }
}

public sealed class FriendsOnSagaMapSettingsEntityObserver : EntityObserver<FriendsOnSagaMapSettings, FriendsOnSagaMapSetting, string>;
