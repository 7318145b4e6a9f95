using System.Numerics;
using Engine.Colliders;

namespace Game.Physics.Cushions;

/// <summary>The outline of a cushion as it was designed, before the pockets are cut into it.</summary>
public sealed class Cushion : Behaviour
{
    [Field] private EdgeCollider colliderPoints;

    /// <summary>The outline in the world: clockwise around the table, counter-clockwise around a block that stands in it.</summary>
    public IReadOnlyList<Vector2> GetPoints() => [.. colliderPoints.WorldPoints];
}
