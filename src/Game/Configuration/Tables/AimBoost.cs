namespace Game.Configuration.Tables;

/// <summary>How much longer the guideline gets by one use of the aim boost.</summary>
[TableSchema("aimBoost", typeof(AimBoostEntity))]
public sealed class AimBoost : Table<string, AimBoostEntity>;

public sealed class AimBoostEntity
{
    [PrimaryKey] public string Key { get; private set; }
    /// <summary>Added to the aim of the cue.</summary>
    public int BoostAmount { get; private set; } = 400;
}

public sealed class AimBoostEntityObserver : EntityObserver<AimBoost, AimBoostEntity, string>;
