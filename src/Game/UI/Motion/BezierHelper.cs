using System.Numerics;

namespace Game.UI.Motion;

public readonly record struct BezierControlPoints(Vector3 StartControlPoint, Vector3 EndControlPoint);

/// <summary>The curved way on which things fly from one place to another.</summary>
public static class BezierHelper
{
    /// <summary>Shorter flights bend less.</summary>
    private const float FullBendDistance = 75;

    /// <summary>Bends the way up or down. The side changes with every 45 degrees of its direction.</summary>
    public static BezierControlPoints GetControlPointsPositions(Vector3 startPosition, Vector3 endPosition, float maximumOffset) =>
        Bend(startPosition, endPosition, maximumOffset, Vector3.UnitY);

    /// <summary>Bends the way to its own left or right instead.</summary>
    public static BezierControlPoints GetSidewaysControlPointsPositions(Vector3 startPosition, Vector3 endPosition, float maximumOffset)
    {
        (float sin, float cos) = MathF.SinCos(AngleOf(endPosition - startPosition));
        return Bend(startPosition, endPosition, maximumOffset, new(sin, -cos, 0));
    }

    /// <param name="time">From 0 to 1.</param>
    public static Vector2 GetPositionInBezier(Vector2 start, Vector2 startControlPoint, Vector2 end, Vector2 endControlPoint, float time)
    {
        float rest = 1 - time;
        return rest * rest * rest * start + 3 * rest * rest * time * startControlPoint + 3 * rest * time * time * endControlPoint + time * time * time * end;
    }

    /// <inheritdoc cref="GetPositionInBezier(Vector2, Vector2, Vector2, Vector2, float)"/>
    public static Vector2 GetPositionInBezier(Vector3 start, BezierControlPoints controls, Vector3 end, float time) =>
        GetPositionInBezier(start.AsVector2(), controls.StartControlPoint.AsVector2(), end.AsVector2(), controls.EndControlPoint.AsVector2(), time);

    private static BezierControlPoints Bend(Vector3 start, Vector3 end, float maximumOffset, Vector3 axis)
    {
        Vector3 way = end - start;
        float degrees = AngleOf(way) * 180 / MathF.PI + 180;
        float offset = Math.Min(way.Length() / FullBendDistance, 1) * maximumOffset;
        Vector3 bend = axis * (degrees / 45 % 2 < 1 ? -offset : offset);
        return new(start + way / 3 + bend, start + way * 2 / 3 + bend);
    }

    private static float AngleOf(Vector3 way) => MathF.Atan2(way.Y, way.X);
}
