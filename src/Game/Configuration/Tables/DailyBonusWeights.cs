using Game.Configuration.Ecl;

namespace Game.Configuration.Tables;

/// <summary>How likely each consumable is in a reward box.</summary>
[TableSchema("dailyBonusWeights", typeof(DailyBonusWeight))]
public sealed class DailyBonusWeights : Table<string, DailyBonusWeight>;

public sealed class DailyBonusWeight
{
    [PrimaryKey, ForeignKey(typeof(Products), "name")] public string Key { get; private set; }
    public float FixedChanceRate { get; private set; }
    /// <summary>Counts once more with every level the player failed of late.</summary>
    public float VariableChanceRate { get; private set; }
    /// <summary>What is given instead of one piece of the product, or empty.</summary>
    [ForeignKey(typeof(Bundles), "name")] public string EclBundleKey { get; private set; }
}
