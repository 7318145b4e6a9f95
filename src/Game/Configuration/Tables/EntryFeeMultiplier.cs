namespace Game.Configuration.Tables;

/// <summary>Makes the entry fees of levels cheaper or dearer.</summary>
[TableSchema("entryFeeMultiplier", typeof(EntryFeeMultiplierEntity))]
public sealed class EntryFeeMultiplier : Table<string, EntryFeeMultiplierEntity>;

public sealed class EntryFeeMultiplierEntity
{
    [PrimaryKey] public string Key { get; private set; }
    /// <summary>"Multiplier1", "Multiplier2", or anything else for the plain fee.</summary>
    public string Value { get; private set; }
    public float Multiplier1 { get; private set; }
    public float Multiplier2 { get; private set; }
}

/// <summary>Reckons what levels cost while their fees are changed.</summary>
public sealed class EntryFeeMultiplierEntityObserver : EntityObserver<EntryFeeMultiplier, EntryFeeMultiplierEntity, string>
{
    private float Factor => Entity.Value switch
    {
        "Multiplier1" => Entity.Multiplier1,
        "Multiplier2" => Entity.Multiplier2,
        _ => 1,
    };

    public int GetMultipliedValue(int baseValue) => (int)(Factor * baseValue);
    public int GetMultipliedValue(long baseValue) => GetMultipliedValue((int)baseValue);

    /// <summary>What the player saves.</summary>
    public int GetDifference(int baseValue) => baseValue - GetMultipliedValue(baseValue);
}
