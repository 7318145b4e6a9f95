namespace Game.Configuration.Tables;

/// <summary>The star roads, in the order in which they are walked.</summary>
[TableSchema("starRoads", typeof(StarRoad))]
public sealed class StarRoads : Table<int, StarRoad>;

public sealed class StarRoad
{
    [PrimaryKey] public int Id { get; private set; }
    public string Key { get; private set; }
}
