/*
 * Cuts a round hole. Whether a point lies inside is measured in the cutter's own space, while the
 * border is a ring of straight sides, built there and turned into world points for the cut.
 */
using System.Numerics;
using Engine.Colliders;

namespace Game.Physics.Cushions;

public class CircleCushionCutter : CushionCutter
{
    [Field] private CircleCollider circle;
    [Field] private int pointCount = 14;

    public float Radius => circle.Radius;
    public Vector2 PositionOffset => circle.Offset;

    public override bool IsPointContained(Vector2 point) => Transform.InverseTransformPoint(new Vector3(point, 0)).Length() <= Radius;

    public override IReadOnlyList<Vector2> GetCorners() => GetRoundCorners(pointCount, 1);

    /// <summary>A ring of points around the circle, from its top counter-clockwise and back to the top.</summary>
    public IReadOnlyList<Vector2> GetRoundCorners(int count, float scale)
    {
        Vector2[] corners = new Vector2[count + 1];
        for (int i = 0; i < count; i++)
        {
            // The first angle is 450 degrees, which is the top again; with 14 points the second is
            // about 475.7.
            float angle = (90 + ((float)i / count + 1) * 360) * PlaneMath.DegreesToRadians;
            corners[i] = ToWorld(PlaneMath.PointInCircle(angle, Radius * scale) + PositionOffset);
        }
        // Repeating the first corner closes the ring, so code that pairs neighbouring corners also
        // gets the last side.
        corners[count] = corners[0];
        return corners;
    }

    protected Vector2 ToWorld(Vector2 local) => Transform.TransformPoint(new Vector3(local, 0)).AsVector2();
}
