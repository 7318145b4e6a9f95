using System.Numerics;
using Engine.Objects;

namespace Engine.Colliders;

/// <summary>A line through points. It ends at the last one: to close it, repeat the first.</summary>
public sealed class EdgeCollider : Collider
{
    [Field] private Vector2[] points = [];

    private Vector2[] worldPoints = [];
    private (Vector2[] Points, Vector2 Offset, int Version) placed;

    public IReadOnlyList<Vector2> Points { get => points; set => points = [.. value]; }

    /// <summary>The points in the world.</summary>
    public IReadOnlyList<Vector2> WorldPoints => Place();

    internal override bool Meet(in Sweep sweep, out Touch touch) => sweep.MeetLine(Place(), out touch);

    private Vector2[] Place()
    {
        var now = (points, Offset, Transform.Version);
        if (placed == now) return worldPoints;
        placed = now;
        return worldPoints = [.. points.Select(ToWorld)];
    }
}
