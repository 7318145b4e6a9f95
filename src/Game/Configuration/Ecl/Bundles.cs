namespace Game.Configuration.Ecl;

/// <summary>What is given together. The products of a bundle are rows of their own.</summary>
[TableSchema("ecl.bundles", typeof(Bundle))]
public sealed class Bundles : Table<int, Bundle>;

public sealed class Bundle
{
    [PrimaryKey] public int Id { get; private set; }
    public string Name { get; private set; }
}
