namespace Game.Configuration.Ecl;

/// <summary>What the store sells for real money.</summary>
[TableSchema("ecl.inapps", typeof(Inapp))]
public sealed class Inapps : Table<int, Inapp>;

public sealed class Inapp
{
    [PrimaryKey] public int Id { get; private set; }
    /// <summary>The store's own id.</summary>
    public string Name { get; private set; }
    /// <summary>"consumable", "non-consumable" or "subscription".</summary>
    [Column("inapp_type")] public string InappType { get; private set; }
    [Column("inapp_price_tier_id"), ForeignKey(typeof(InappPriceTiers))] public int InappPriceTierId { get; private set; }
}
