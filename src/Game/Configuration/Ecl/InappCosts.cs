namespace Game.Configuration.Ecl;

/// <summary>The costs that are paid in the store.</summary>
[TableSchema("ecl.inapp_costs", typeof(InappCost))]
public sealed class InappCosts : Table<int, InappCost>;

public sealed class InappCost
{
    [PrimaryKey, Column("cost_id"), ForeignKey(typeof(Costs))] public int CostId { get; private set; }
    [Column("inapp_id"), ForeignKey(typeof(Inapps))] public int InappId { get; private set; }

    /// <summary>Null if it has no row.</summary>
    public Inapp Inapp => field ??= ConfigurationService.Get<Inapps>().GetValueOrDefault(InappId);
}
