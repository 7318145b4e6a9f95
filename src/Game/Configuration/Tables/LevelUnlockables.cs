/*
 * Keeps one level number per feature key, filled from table_levelUnlockables.json.
 */
namespace Game.Configuration.Tables;

/// <summary>From which level on each feature is there.</summary>
[TableSchema("levelUnlockables", typeof(LevelUnlockable))]
public sealed class LevelUnlockables : Table<string, LevelUnlockable>;

public sealed class LevelUnlockable
{
    [PrimaryKey] public string Key { get; private set; }
    /// <summary>
    /// Zero on a newly created row until the column is written.
    /// </summary>
    public int LevelUnlock { get; private set; }
}

public sealed class LevelUnlockablesEntityObserver : EntityObserver<LevelUnlockables, LevelUnlockable, string>;
