namespace Game.Configuration.Tables;

/// <summary>Which levels are harder than their neighbours. All others are normal.</summary>
[TableSchema("levelDifficultySettings", typeof(LevelDifficultySetting))]
public sealed class LevelDifficultySettings : Table<int, LevelDifficultySetting>;

public sealed class LevelDifficultySetting
{
    [PrimaryKey] public int LevelNumber { get; private set; }
    /// <summary>"Normal", "Hard" or "Very Hard".</summary>
    public string LevelDifficulty { get; private set; }
}
