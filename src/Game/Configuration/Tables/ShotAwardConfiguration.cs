namespace Game.Configuration.Tables;

/// <summary>The score for each kind of shot.</summary>
[TableSchema("shotAwardConfiguration", typeof(ShotAwardConfigurationEntity))]
public sealed class ShotAwardConfiguration : Table<string, ShotAwardConfigurationEntity>;

public sealed class ShotAwardConfigurationEntity
{
    [PrimaryKey] public string Key { get; private set; }
    public int TargetAward { get; private set; }
    public int CushionShotAward { get; private set; }
    public int MultiShotAward { get; private set; }
    public int ConsecutiveShotAward { get; private set; }
    public int CombinationShotAward { get; private set; }
    /// <summary>For every turn left at the end.</summary>
    public int RemainingShotAward { get; private set; }
    /// <summary>For every bought turn left at the end.</summary>
    public int RemainingExtraShotAward { get; private set; }
}

public sealed class ShotAwardConfigurationEntityObserver : EntityObserver<ShotAwardConfiguration, ShotAwardConfigurationEntity, string>;
