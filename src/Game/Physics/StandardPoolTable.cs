/*
 * Serves the fixed data of StandardTableShape through TableProperties, with the whole outline as
 * one cushion definition, for which Table places one collider.
 */
using System.Numerics;
using Game.Physics.Cushions;

namespace Game.Physics;

/// <summary>A table of the regulation shape.</summary>
public sealed class StandardPoolTable : TableProperties
{
    /// <summary>
    /// Built anew on each call, unlike the pockets, which are one shared list.
    /// </summary>
    public override IReadOnlyList<CushionDefinition> GetCushions() => [new CushionDefinition(StandardTableShape.Outline)];
    public override IReadOnlyList<Pocket> GetPockets() => StandardTableShape.Pockets;
    public override Vector2 GetHeadSpot() => StandardTableShape.HeadSpot;
    public override Vector2 GetCenterSpot() => StandardTableShape.CenterSpot;
    public override Vector2 GetFootSpot() => StandardTableShape.FootSpot;
}
