/*
 * Sets the limits and chances of pocket rewards in rows by string key, filled from
 * table_pocketRewards.json.
 */
namespace Game.Configuration.Tables;

/// <summary>How often a pocket holds a reward.</summary>
[TableSchema("pocketRewards", typeof(PocketReward))]
public sealed class PocketRewards : Table<string, PocketReward>;

public sealed class PocketReward
{
    /// <summary>
    /// Rows are found by this key but enumerated in the order of the file, since Table is an
    /// OrderedDictionary.
    /// </summary>
    [PrimaryKey] public string Key { get; private set; }
    public bool Enabled { get; private set; }
    public int MatchMaxAppearanceLimit { get; private set; }
    /// <summary>Rewards show only after this turn.</summary>
    public int TurnLimitMin { get; private set; }
    public float FixedChanceRate { get; private set; }
    public float VariableChanceRate { get; private set; }
}

public sealed class PocketRewardsEntityObserver : EntityObserver<PocketRewards, PocketReward, string>;
