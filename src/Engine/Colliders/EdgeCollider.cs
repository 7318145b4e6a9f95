using System.Numerics;
using Engine.Objects;

namespace Engine.Colliders;

/// <summary>A line through points. It ends at the last one: to close it, repeat the first.</summary>
public sealed class EdgeCollider : Collider
{
    [Field] private Vector2[] points = [];

    public IReadOnlyList<Vector2> Points { get => points; set => points = [.. value]; }
    /// <summary>The points in the world.</summary>
    public IEnumerable<Vector2> WorldPoints => points.Select(ToWorld);
}
