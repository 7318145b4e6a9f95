namespace Game.Configuration.Tables;

/// <summary>How many lives the player holds, and how fast they return.</summary>
[TableSchema("livesToPlay", typeof(LivesToPlayEntity))]
public sealed class LivesToPlay : Table<string, LivesToPlayEntity>;

public sealed class LivesToPlayEntity
{
    [PrimaryKey] public string Key { get; private set; }
    public int MaxLives { get; private set; }
    /// <summary>Until one life is back.</summary>
    public float RechargeIntervalSeconds { get; private set; }
}

public sealed class LivesToPlayEntityObserver : EntityObserver<LivesToPlay, LivesToPlayEntity, string>;
