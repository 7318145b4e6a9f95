namespace Game.Configuration.Tables;

/// <summary>How likely each award is in a pocket. The key is its id.</summary>
[TableSchema("pocketRewardsWeights", typeof(PocketRewardsWeight))]
public sealed class PocketRewardsWeights : Table<string, PocketRewardsWeight>;

public sealed class PocketRewardsWeight
{
    [PrimaryKey] public string Key { get; private set; }
    public float FixedChanceRate { get; private set; }
    /// <summary>Counts once more with every level the player failed of late.</summary>
    public float VariableChanceRate { get; private set; }
}
