/*
 * Tests a sweep against a box whose corners are placed in the world on each call; a start inside
 * touches at distance 0.
 */
using System.Numerics;
using Engine.Objects;

namespace Engine.Colliders;

public sealed class BoxCollider : Collider
{
    [Field] private Vector2 size = Vector2.One;

    public Vector2 Size { get => size; set => size = value; }

    internal override bool Meet(in Sweep sweep, out Touch touch)
    {
        Vector2 half = size / 2;
        // The first corner comes again at the end, to close the outline.
        Span<Vector2> corners = [ToWorld(-half), ToWorld(new(half.X, -half.Y)), ToWorld(half), ToWorld(new(-half.X, half.Y)), ToWorld(-half)];
        if (!Contains(corners, sweep.Start)) return sweep.MeetLine(corners, out touch);
        touch = new(0, sweep.Start, -sweep.Direction);
        return true;
    }

    /// <summary>Whether a point lies on the same side of all edges.</summary>
    private static bool Contains(ReadOnlySpan<Vector2> corners, Vector2 point)
    {
        bool isLeft = false, isRight = false;
        for (int i = 1; i < corners.Length; i++)
        {
            float side = Vector2.Cross(corners[i] - corners[i - 1], point - corners[i - 1]);
            isLeft |= side > 0;
            isRight |= side < 0;
        }
        // Either side will do, as mirroring flips the sign. A point on one edge adds 0 there and
        // still counts as inside.
        return isLeft != isRight;
    }
}
