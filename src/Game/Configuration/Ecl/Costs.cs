namespace Game.Configuration.Ecl;

/// <summary>What transactions cost: products, or real money. One without either is free.</summary>
[TableSchema("ecl.costs", typeof(Cost))]
public sealed class Costs : Table<int, Cost>;

public sealed class Cost
{
    [PrimaryKey] public int Id { get; private set; }
    public string Name { get; private set; }
}
