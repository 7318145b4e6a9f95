using Game.Configuration.Ecl;

namespace Game.Configuration.Tables;

/// <summary>The levels after which a reward waits on the road.</summary>
[TableSchema("midCityRewardLevels", typeof(MidCityRewardLevel))]
public sealed class MidCityRewardLevels : Table<int, MidCityRewardLevel>;

public sealed class MidCityRewardLevel
{
    [PrimaryKey] public int LevelNumber { get; private set; }
    public int RandomConsumablesAmount { get; private set; }
    /// <summary>Empty for a box of surprises.</summary>
    [ForeignKey(typeof(Bundles), "name")] public string EclBundleKey { get; private set; }
}
