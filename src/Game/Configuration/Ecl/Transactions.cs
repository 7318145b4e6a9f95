namespace Game.Configuration.Ecl;

/// <summary>What can be had, and for what: a cost and a bundle.</summary>
[TableSchema("ecl.transactions", typeof(Transaction))]
public sealed class Transactions : Table<int, Transaction>;

public sealed class Transaction
{
    [PrimaryKey] public int Id { get; private set; }
    public string Name { get; private set; }
    [Column("cost_id"), ForeignKey(typeof(Costs))] public int CostId { get; private set; }
    [Column("bundle_id"), ForeignKey(typeof(Bundles))] public int BundleId { get; private set; }
    [Column("analytics_tag"), OptionalValue] public string AnalyticsTag { get; private set; }

    /// <summary>Null if it has no row.</summary>
    public Cost Cost => field ??= ConfigurationService.Get<Costs>().GetValueOrDefault(CostId);
    /// <inheritdoc cref="Cost"/>
    public Bundle Bundle => field ??= ConfigurationService.Get<Bundles>().GetValueOrDefault(BundleId);
}
