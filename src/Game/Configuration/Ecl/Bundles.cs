namespace Game.Configuration.Ecl;

/// <summary>What is given together. The products of a bundle are rows of their own.</summary>
[TableSchema("ecl.bundles", typeof(Bundle))]
public sealed class Bundles : Table<int, Bundle>;

public sealed class Bundle
{
    [PrimaryKey] public int Id { get; private set; }
    public string Name { get; private set; }

    /// <summary>Whether it can be told what it holds, which broken tables may hide.</summary>
    public bool IsKnown =>
        ConfigurationService.Get<BundleProducts>() is { Count: > 0 } lines && lines.Values.All(line => line.BundleId != Id || line is { Product.Name: not null, Amount: >= 0 });
}
