namespace Game.Configuration.Ecl;

/// <summary>Everything a wallet can hold: coins, consumables, cues.</summary>
[TableSchema("ecl.products", typeof(Product))]
public sealed class Products : Table<int, Product>;

public sealed class Product
{
    [PrimaryKey] public int Id { get; private set; }
    public string Name { get; private set; }
    /// <summary>"currency", "consumable" or "cue".</summary>
    public string Type { get; private set; }
    [Column("analytics_tag"), OptionalValue] public string AnalyticsTag { get; private set; }
}
