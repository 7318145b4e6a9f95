/*
 * Binds the table "starRoadPrizes" to rows keyed by a whole number. Each row joins its display
 * texts to a bundle, declared as a foreign key to the "name" of Bundles.
 */
using Game.Configuration.Ecl;

namespace Game.Configuration.Tables;

/// <summary>What can lie on a star road.</summary>
[TableSchema("starRoadPrizes", typeof(StarRoadPrize))]
public sealed class StarRoadPrizes : Table<int, StarRoadPrize>;

public sealed class StarRoadPrize
{
    [PrimaryKey] public int Id { get; private set; }
    public string DisplayNameLocalizedKey { get; private set; }
    public string VisualTemplate { get; private set; }
    public string SagaMapVisualTemplate { get; private set; }
    [ForeignKey(typeof(Bundles), "name")] public string EclBundleKey { get; private set; }
}
