/*
 * Pairs products with text keys, in rows from table_products_localization.json held by product
 * name.
 */
using Game.Configuration.Ecl;

namespace Game.Configuration.Tables;

/// <summary>The text key of each product's name.</summary>
[TableSchema("products_localization", typeof(ProductsLocalizationEntity))]
public sealed class ProductsLocalization : Table<string, ProductsLocalizationEntity>;

public sealed class ProductsLocalizationEntity
{
    /// <summary>
    /// Both key and reference: a product can have only one row here, since AddEntity refuses
    /// duplicates.
    /// </summary>
    [PrimaryKey, Column("product_name"), ForeignKey(typeof(Products), "name")] public string ProductName { get; private set; }
    [Column("localization_tag"), OptionalValue] public string LocalizationTag { get; private set; }
}
