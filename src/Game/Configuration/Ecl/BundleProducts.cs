/*
 * Keys each row by bundle and product together, so a bundle of three products takes three rows.
 */
namespace Game.Configuration.Ecl;

/// <summary>Which products a bundle holds, and how many of each.</summary>
[TableSchema("ecl.bundle_products", typeof(BundleProduct))]
public sealed class BundleProducts : Table<BundleProducts.Key, BundleProduct>
{
    public sealed record Key(int BundleId, int ProductId);

    /// <summary>
    /// JsonDataParser calls this with values read back from the filled row, already converted to
    /// the property types, hence the plain casts. The names must match the Column attributes of the
    /// key properties.
    /// </summary>
    public override object ParsePrimaryKey(IReadOnlyDictionary<string, object> keyColumns) =>
        new Key((int)keyColumns["bundle_id"], (int)keyColumns["product_id"]);
}

public sealed class BundleProduct
{
    [PrimaryKey, Column("bundle_id"), ForeignKey(typeof(Bundles))] public int BundleId { get; private set; }
    [PrimaryKey, Column("product_id"), ForeignKey(typeof(Products))] public int ProductId { get; private set; }
    public int Amount { get; private set; }

    /// <summary>Null if it has no row.</summary>
    public Product Product => field ??= ConfigurationService.Get<Products>().GetValueOrDefault(ProductId);
}
