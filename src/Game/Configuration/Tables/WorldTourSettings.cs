/*
 * Binds the table "worldTourSettings" to rows that hold a whole number of coins under a text key.
 */
namespace Game.Configuration.Tables;

/// <summary>The coins for finishing a city.</summary>
[TableSchema("worldTourSettings", typeof(WorldTourSetting))]
public sealed class WorldTourSettings : Table<string, WorldTourSetting>;

public sealed class WorldTourSetting
{
    [PrimaryKey] public string Key { get; private set; }
    public int Coins { get; private set; }
}
