namespace Game.Configuration.Tables;

/// <summary>From which level on crowns are won.</summary>
[TableSchema("crownsSettings", typeof(CrownsSetting))]
public sealed class CrownsSettings : Table<string, CrownsSetting>;

public sealed class CrownsSetting
{
    [PrimaryKey] public string Key { get; private set; }
    public int LevelNumber { get; private set; }
}
