namespace Game.Configuration.Tables;

/// <summary>When players may watch an advert for a reward.</summary>
[TableSchema("rewardedVideoAdPlacementsConfig", typeof(RewardedVideoAdPlacementsConfigEntity))]
public sealed class RewardedVideoAdPlacementsConfig : Table<string, RewardedVideoAdPlacementsConfigEntity>;

public sealed class RewardedVideoAdPlacementsConfigEntity
{
    [PrimaryKey] public string Key { get; private set; }
    public bool Enabled { get; private set; }
    /// <summary>From 0 to 1.</summary>
    public float Probability { get; private set; }
    /// <summary>So many adverts, then a pause.</summary>
    public int AdLimit { get; private set; }
    /// <summary>The length of that pause in hours.</summary>
    public int AdLimitCooldown { get; private set; }
    public int MinUnlockedLevel { get; private set; }
    public int MinRetainDays { get; private set; }
    /// <summary>How long the offer stays when the turns have run out.</summary>
    public int OutOfTurnsTimeLimitSeconds { get; private set; }
}

public sealed class RewardedVideosAdPlacementsEntityObserver : EntityObserver<RewardedVideoAdPlacementsConfig, RewardedVideoAdPlacementsConfigEntity, string>;
