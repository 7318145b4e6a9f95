using System.Numerics;

namespace Game.Physics.Cushions;

/// <summary>A closed chain of segments. Balls are kept on the right-hand side of each, seen from its start.</summary>
public sealed class CushionDefinition
{
    private readonly LineSegment[] segments;

    public CushionDefinition(IReadOnlyList<Vector2> points)
    {
        if (points.Count == 0) throw new ArgumentException("A cushion needs at least one point.", nameof(points));
        segments = new LineSegment[points.Count];
        for (int i = 0; i < segments.Length; i++) segments[i] = new LineSegment(points[i], points[(i + 1) % segments.Length]);
    }

    public IReadOnlyList<LineSegment> Segments => segments;
}
