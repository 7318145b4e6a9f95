namespace Game.Configuration.Ecl;

/// <summary>The steps on which prices in the store stand.</summary>
[TableSchema("ecl.inapp_price_tiers", typeof(InappPriceTier))]
public sealed class InappPriceTiers : Table<int, InappPriceTier>;

public sealed class InappPriceTier
{
    [PrimaryKey] public int Id { get; private set; }
}
