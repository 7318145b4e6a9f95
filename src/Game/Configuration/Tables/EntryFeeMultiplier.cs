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
