/*
 * Defines small tables that the configuration tests fill from their own texts. Cups refers to
 * Teas, Orders has a key of two columns, and Relics shares the row type of Teas but carries a
 * version.
 */
using Game.Configuration;

namespace Game.Tests.Configuration;

[TableSchema("teas", typeof(Tea))]
public sealed class Teas : Table<string, Tea>;

public sealed class Tea
{
    [PrimaryKey] public string Key { get; private set; }
    public int Price { get; private set; }
    public float Strength { get; private set; }
    /// <summary>
    /// TableCheck reports a missing column unless it is optional.
    /// </summary>
    [OptionalValue] public bool IsHot { get; private set; }
    [OptionalValue] public string Note { get; private set; }
}

[TableSchema("cups", typeof(Cup))]
public sealed class Cups : Table<int, Cup>;

public sealed class Cup
{
    [PrimaryKey] public int Id { get; private set; }
    /// <summary>
    /// The reference names no column, so it means the key of Teas.
    /// </summary>
    [Column("tea_key"), ForeignKey(typeof(Teas))] public string TeaKey { get; private set; }
}

[TableSchema("orders", typeof(Order))]
public sealed class Orders : Table<Orders.Key, Order>
{
    /// <summary>
    /// A record compares by value, so a newly made key finds the row.
    /// </summary>
    public sealed record Key(int Cup, string Guest);

    /// <summary>
    /// The casts don't convert: cup has to be a boxed int already.
    /// </summary>
    public override object ParsePrimaryKey(IReadOnlyDictionary<string, object> keyColumns) => new Key((int)keyColumns["cup"], (string)keyColumns["guest"]);
}

public sealed class Order
{
    [PrimaryKey] public int Cup { get; private set; }
    [PrimaryKey] public string Guest { get; private set; }
    [OptionalValue] public int Amount { get; private set; }
}

[TableSchema("relics", typeof(Tea), "0.6.0")]
public sealed class Relics : Table<string, Tea>;

public sealed class TeaObserver : EntityObserver<Teas, Tea, string>;
