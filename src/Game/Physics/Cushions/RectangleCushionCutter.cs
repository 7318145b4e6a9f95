/*
 * Cuts a box-shaped gap, testing points in the cutter's own space and giving its corners in the
 * world.
 */
using System.Numerics;
using Engine.Colliders;

namespace Game.Physics.Cushions;

/// <summary>A rectangle. Its lower side does not cut: it is meant to lie outside the table.</summary>
public sealed class RectangleCushionCutter : CushionCutter
{
    [Field] private BoxCollider box;

    public override bool IsPointContained(Vector2 point)
    {
        Vector3 local = Transform.InverseTransformPoint(new Vector3(point, 0));
        Vector2 half = box.Size / 2;
        // The left and lower edges count as inside, the right and upper ones do not.
        return local.X >= -half.X && local.X < half.X && local.Y >= -half.Y && local.Y < half.Y;
    }

    public override IReadOnlyList<Vector2> GetCorners()
    {
        Vector2 half = box.Size / 2;
        // Runs up the left side, across the top and down the right. The first corner is not
        // repeated, so pairing neighbours yields three sides, without the lower one.
        return [ToWorld(-half.X, -half.Y), ToWorld(-half.X, half.Y), ToWorld(half.X, half.Y), ToWorld(half.X, -half.Y)];

        Vector2 ToWorld(float x, float y) => Transform.TransformPoint(new Vector3(x, y, 0)).AsVector2();
    }
}
