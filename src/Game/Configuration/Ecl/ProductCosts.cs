/*
 * Keys each row by cost and product together, so a cost paid with two products takes two rows.
 */
namespace Game.Configuration.Ecl;

/// <summary>The products that pay a cost.</summary>
[TableSchema("ecl.product_costs", typeof(ProductCost))]
public sealed class ProductCosts : Table<ProductCosts.Key, ProductCost>
{
    public sealed record Key(int CostId, int ProductId);

    public override object ParsePrimaryKey(IReadOnlyDictionary<string, object> keyColumns) =>
        new Key((int)keyColumns["cost_id"], (int)keyColumns["product_id"]);
}

/// <summary>
/// A product once found is kept in the row; a null result isn't, so the next access to Product
/// looks it up again.
/// </summary>
public sealed class ProductCost
{
    [PrimaryKey, Column("cost_id"), ForeignKey(typeof(Costs))] public int CostId { get; private set; }
    [PrimaryKey, Column("product_id"), ForeignKey(typeof(Products))] public int ProductId { get; private set; }
    public int Amount { get; private set; }

    /// <summary>Null if it has no row.</summary>
    public Product Product => field ??= ConfigurationService.Get<Products>().GetValueOrDefault(ProductId);
}
