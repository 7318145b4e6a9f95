/*
 * Links star roads to their prizes: each row of table_prizesByStarRoad.json joins one StarRoads id
 * to one StarRoadPrizes id. The row resolves both ids through ConfigurationService when they are
 * first needed.
 */
namespace Game.Configuration.Tables;

/// <summary>The prizes along each star road.</summary>
[TableSchema("prizesByStarRoad", typeof(PrizesByStarRoadEntity))]
public sealed class PrizesByStarRoad : Table<int, PrizesByStarRoadEntity>;

public sealed class PrizesByStarRoadEntity
{
    [PrimaryKey] public int Id { get; private set; }
    /// <summary>
    /// StarRoad looks this id up when first read and keeps the row it finds; a miss is not kept, so
    /// the next read looks again.
    /// </summary>
    [Column("star_road_id"), ForeignKey(typeof(StarRoads))] public int StarRoadId { get; private set; }
    [Column("star_road_prize_id"), ForeignKey(typeof(StarRoadPrizes))] public int StarRoadPrizeId { get; private set; }
    public int MinStarsToUnlock { get; private set; }
    public int Quantity { get; private set; }
    [OptionalValue] public string DisplayNameParam { get; private set; }

    /// <summary>Null if it has no row.</summary>
    public StarRoad StarRoad => field ??= ConfigurationService.Get<StarRoads>().GetValueOrDefault(StarRoadId);
    /// <inheritdoc cref="StarRoad"/>
    public StarRoadPrize StarRoadPrize => field ??= ConfigurationService.Get<StarRoadPrizes>().GetValueOrDefault(StarRoadPrizeId);
}
