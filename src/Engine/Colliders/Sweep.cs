using System.Numerics;

namespace Engine.Colliders;

/// <summary>Where a moving circle first touches something: how far it went, the point of touch, and the way out of the surface there.</summary>
internal readonly record struct Touch(float Distance, Vector2 Point, Vector2 Normal);

/// <summary>A circle that moves along a straight line. With a radius of 0 it is a ray.</summary>
internal readonly struct Sweep(Vector2 start, Vector2 direction, float radius, float length)
{
    public Vector2 Start => start;
    /// <summary>Of length 1, or 0 for a circle that stays.</summary>
    public Vector2 Direction => direction;

    public bool MeetCircle(Vector2 center, float otherRadius, out Touch touch)
    {
        touch = default;
        Vector2 gap = start - center;
        float reach = radius + otherRadius, outside = gap.LengthSquared() - reach * reach;
        if (outside <= 0)
        {
            touch = new(0, start, -direction);
            return true;
        }
        float approach = -Vector2.Dot(gap, direction), root = approach * approach - outside;
        if (approach <= 0 || root < 0) return false;
        float distance = approach - MathF.Sqrt(root);
        if (distance > length) return false;
        Vector2 normal = (gap + direction * distance) / reach;
        touch = new(distance, center + normal * otherRadius, normal);
        return true;
    }

    /// <summary>The nearest touch of a line through points.</summary>
    public bool MeetLine(ReadOnlySpan<Vector2> points, out Touch nearest)
    {
        nearest = new(float.PositiveInfinity, default, default);
        for (int i = 1; i < points.Length; i++)
            if (MeetSegment(points[i - 1], points[i], out Touch touch) && touch.Distance < nearest.Distance) nearest = touch;
        if (radius > 0)
            foreach (Vector2 corner in points)
                if (MeetCircle(corner, 0, out Touch touch) && touch.Distance < nearest.Distance) nearest = touch;
        return nearest.Distance <= length;
    }

    /// <summary>Touches of the straight part; the ends are circles of their own.</summary>
    private bool MeetSegment(Vector2 from, Vector2 to, out Touch touch)
    {
        touch = default;
        Vector2 along = to - from;
        float size = along.Length();
        if (size <= 0) return false;
        along /= size;
        Vector2 normal = new(-along.Y, along.X);
        float height = Vector2.Dot(start - from, normal);
        if (height < 0) (normal, height) = (-normal, -height);

        float distance = 0;
        if (height > radius)
        {
            float approach = -Vector2.Dot(direction, normal);
            if (approach <= 0) return false;
            distance = (height - radius) / approach;
            if (distance > length) return false;
        }
        float place = Vector2.Dot(start + direction * distance - from, along);
        if (place < 0 || place > size) return false;
        touch = height <= radius ? new(0, start, -direction) : new(distance, from + along * place, normal);
        return true;
    }
}
