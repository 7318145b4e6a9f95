using System.Numerics;

namespace Game.Physics.Cushions;

/// <summary>A circle with a funnel that leads into it.</summary>
public sealed class KeyholeCushionCutter : CircleCushionCutter
{
    private const float HoleRotation = -90;

    [Field] private float rightAngle = 14;
    [Field] private float leftAngle = 14;
    [Field] private float rightLength = 30;
    [Field] private float leftLength = 30;
    [Field] private Vector2 rightOffset = new(20, 0);
    [Field] private Vector2 leftOffset = new(-20, 0);

    // The funnel is narrow at the bottom, inside the circle, and wide at the top.
    public Vector2 GetBotLeftCorner() => ToWorld(leftOffset);
    public Vector2 GetBotRightCorner() => ToWorld(rightOffset);
    public Vector2 GetTopLeftCorner() => GenerateCorner(-leftAngle, leftLength, leftOffset);
    public Vector2 GetTopRightCorner() => GenerateCorner(rightAngle, rightLength, rightOffset);

    /// <summary>The funnel.</summary>
    public Vector2[] GetCutPolygon() => [GetBotRightCorner(), GetTopRightCorner(), GetTopLeftCorner(), GetBotLeftCorner()];

    public override bool IsPointContained(Vector2 point) => base.IsPointContained(point) || IsPointInTriangles(point);

    /// <summary>Whether a point lies in the funnel.</summary>
    public bool IsPointInTriangles(Vector2 point) =>
        PlaneMath.IsPointInTriangle(point, GetTopLeftCorner(), GetTopRightCorner(), GetBotRightCorner())
        || PlaneMath.IsPointInTriangle(point, GetTopLeftCorner(), GetBotRightCorner(), GetBotLeftCorner());

    /// <summary>The circle, with the sides of the funnel in place of its part inside the funnel.</summary>
    public override IReadOnlyList<Vector2> GetCorners()
    {
        IReadOnlyList<Vector2> circle = base.GetCorners();
        Vector2 botLeft = GetBotLeftCorner(), botRight = GetBotRightCorner(), topLeft = GetTopLeftCorner(), topRight = GetTopRightCorner();
        List<Vector2> ring = [];
        for (int i = 0; i < circle.Count; i++)
        {
            Vector2 start = circle[i], end = circle[(i + 1) % circle.Count];
            bool startsInside = IsPointInTriangles(start), endsInside = IsPointInTriangles(end);
            if (startsInside == endsInside)
            {
                if (!startsInside) ring.Add(start);
                continue;
            }
            bool entersLeft = PlaneMath.AreLinesIntersecting(start, end, botLeft, topLeft, out Vector2 left);
            bool leavesRight = PlaneMath.AreLinesIntersecting(start, end, botRight, topRight, out Vector2 right);
            if (entersLeft) ring.AddRange([start, left, topLeft]);
            if (leavesRight) ring.AddRange([topRight, right, end]);
            if (entersLeft || leavesRight || !PlaneMath.AreLinesIntersecting(start, end, botLeft, botRight, out _)) continue;
            // The circle is narrower than the funnel and meets only its narrow end.
            ring.AddRange(startsInside ? [topRight, botRight] : [start, botLeft, topLeft]);
        }
        return ring;
    }

    private Vector2 GenerateCorner(float angle, float length, Vector2 offset) =>
        ToWorld(PlaneMath.PointInCircle((angle + HoleRotation) * PlaneMath.DegreesToRadians, length) + offset);
}
