using Game.Configuration.Ecl;

namespace Game.Configuration.Tables;

/// <summary>How many pieces of a product make one use. Without a row it is one.</summary>
[TableSchema("productUsageMultiplier", typeof(ProductUsageMultiplierEntity))]
public sealed class ProductUsageMultiplier : Table<string, ProductUsageMultiplierEntity>;

public sealed class ProductUsageMultiplierEntity
{
    [PrimaryKey, ForeignKey(typeof(Products), "name")] public string EclProductId { get; private set; }
    public int UsageMultiplier { get; private set; }
}
