namespace Game.Configuration.Tables;

/// <summary>Extra shots for players who fail a lot.</summary>
[TableSchema("difficultySegmentationSettings", typeof(DifficultySegmentationSetting))]
public sealed class DifficultySegmentationSettings : Table<string, DifficultySegmentationSetting>;

public sealed class DifficultySegmentationSetting
{
    [PrimaryKey] public string Key { get; private set; }
    public int FailsCounterMinInclusive { get; private set; }
    /// <summary>Equal to the minimum when the band has no upper end.</summary>
    public int FailsCounterMaxExclusive { get; private set; }
    public int ShotsToAdd { get; private set; }
}
