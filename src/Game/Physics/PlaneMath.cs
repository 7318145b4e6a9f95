using System.Numerics;
using Engine.Drawing;

namespace Game.Physics;

/// <summary>
/// Plane geometry of the table. Angles are in radians unless a name says degrees. Sines, cosines and arcs are taken in
/// double precision and rounded, so that every machine gets the same single-precision result.
/// </summary>
public static class PlaneMath
{
    public const float DegreesToRadians = 0.017453292f;
    public const float FullTurn = 6.2831855f;
    public const float HalfTurn = 3.1415927f;

    public static float Sin(float angle) => (float)Math.Sin(angle);
    public static float Cos(float angle) => (float)Math.Cos(angle);

    /// <summary>The vector at length 1, or zero for the zero vector.</summary>
    public static Vector2 Normalize(Vector2 vector)
    {
        float length = Length(vector);
        return length > 0 ? new Vector2(vector.X / length, vector.Y / length) : Vector2.Zero;
    }

    public static float Length(Vector2 vector) => MathF.Sqrt(LengthSquared(vector));
    public static float LengthSquared(Vector2 vector) => vector.X * vector.X + vector.Y * vector.Y;

    /// <summary>The smaller root of a·x² + b·x + c.</summary>
    public static float SolveQuadraticFormula(float a, float b, float c) => SolveQuadraticFormulaWithDiscriminant(a, b, b * b - 4 * a * c);
    public static float SolveQuadraticFormulaWithDiscriminant(float a, float b, float discriminant) => (-b - MathF.Sqrt(discriminant)) / (2 * a);

    public static float CalculateCrossProduct(Vector2 a, Vector2 b) => a.X * b.Y - a.Y * b.X;

    /// <summary>The angle from the x axis to a vector, in (−π, π].</summary>
    public static float CalculateAngle(Vector2 vector)
    {
        if (vector.Y == 0) return vector.X < 0 ? HalfTurn : 0;
        return (float)Math.Atan2(vector.Y, vector.X);
    }

    /// <summary>The angle brought into [0, 2π).</summary>
    public static float ClampAngle(float angle)
    {
        float clamped = angle - MathF.Floor(angle / FullTurn) * FullTurn;
        return clamped < FullTurn ? MathF.Max(clamped, 0) : 0;
    }

    /// <summary>The shorter way from one angle to another, in (−π, π].</summary>
    public static float CalculateAngleDistance(float from, float to)
    {
        float distance = ClampAngle(to) - ClampAngle(from);
        if (distance <= -HalfTurn) return distance + FullTurn;
        return distance > HalfTurn ? distance - FullTurn : distance;
    }

    public static Vector2 RotateVector(Vector2 vector, float degrees)
    {
        float sin = Sin(degrees * DegreesToRadians), cos = Cos(degrees * DegreesToRadians);
        return new Vector2(vector.X * cos - vector.Y * sin, vector.X * sin + vector.Y * cos);
    }

    public static Vector2 PointInCircle(float angle, float radius) => new(Cos(angle) * radius, Sin(angle) * radius);

    /// <summary>Evenly spaced points around a centre, counter-clockwise from its right.</summary>
    public static Vector2[] PointsInCircle(float radius, int count, Vector2 center)
    {
        Vector2[] points = new Vector2[count];
        for (int i = 0; i < count; i++) points[i] = center + PointInCircle(i * 360f / count * DegreesToRadians, radius);
        return points;
    }

    /// <summary>The remainder that is never negative.</summary>
    public static int NegativeMod(int value, int modulus) => (value % modulus + modulus) % modulus;

    public static float DistancePointToLineSquared(Vector2 start, Vector2 end, Vector2 point, out Vector2 closest)
    {
        closest = start;
        if (start != end)
        {
            Vector2 line = end - start, offset = point - start;
            float share = (offset.X * line.X + offset.Y * line.Y) / LengthSquared(line);
            closest = share < 0 ? start : share > 1 ? end : start + line * share;
        }
        return LengthSquared(point - closest);
    }

    public static float DistancePointToLine(Vector2 start, Vector2 end, Vector2 point, out Vector2 closest) =>
        MathF.Sqrt(DistancePointToLineSquared(start, end, point, out closest));

    /// <summary>Where two segments meet, their ends included. Parallel segments never do.</summary>
    public static bool AreLinesIntersecting(Vector2 start1, Vector2 end1, Vector2 start2, Vector2 end2, out Vector2 point)
    {
        point = default;
        Vector2 line1 = end1 - start1, line2 = end2 - start2, between = start2 - start1;
        float denominator = CalculateCrossProduct(line1, line2);
        if (IsNearZero(denominator)) return false;
        float share2 = CalculateCrossProduct(between, line1) / denominator;
        if (!(share2 >= 0 && share2 <= 1)) return false;
        float share1 = CalculateCrossProduct(between, line2) / denominator;
        if (!(share1 >= 0 && share1 <= 1)) return false;
        point = start1 + line1 * share1;
        return true;
    }

    /// <summary>Whether two segments meet, with a little room at their ends.</summary>
    public static bool LineIntersectsLine(Vector2 start1, Vector2 end1, Vector2 start2, Vector2 end2)
    {
        Vector2 line1 = end1 - start1, line2 = end2 - start2, between = start2 - start1;
        float denominator = CalculateCrossProduct(line1, line2);
        if (denominator == 0) return false;
        return IsOnSegment(CalculateCrossProduct(between, line2) / denominator) && IsOnSegment(CalculateCrossProduct(between, line1) / denominator);

        static bool IsOnSegment(float share) => share >= -1e-4f && share <= 1.0001f;
    }

    /// <summary>Whether the first circle's point towards the second centre lies inside the second circle.</summary>
    public static bool AreCirclesOverlapping(Vector2 center1, Vector2 center2, float radius1, float radius2)
    {
        Vector2 nearest = center1 + Normalize(center2 - center1) * radius1;
        return Length(nearest - center2) < radius2;
    }

    /// <summary>On which side of a rectangle a point lies: −1, 0 or 1 along x and along y.</summary>
    public static (int X, int Y) FindPointPositionInRect(Vector2 point, Rectangle area) =>
        (point.X < area.Left ? -1 : point.X > area.Right ? 1 : 0, point.Y < area.Bottom ? -1 : point.Y > area.Top ? 1 : 0);

    public static bool LineIntersectsRect(Vector2 start, Vector2 end, Rectangle area)
    {
        (int X, int Y) from = FindPointPositionInRect(start, area), to = FindPointPositionInRect(end, area);
        if (from == (0, 0) || to == (0, 0)) return true;
        if (from == to) return false;
        if (from.X == 0 && to.X == 0 || from.Y == 0 && to.Y == 0) return true;
        Vector2 bottomLeft = area.Min, topRight = area.Max, topLeft = new(area.Left, area.Top), bottomRight = new(area.Right, area.Bottom);
        return LineIntersectsLine(start, end, bottomLeft, topLeft)
            || LineIntersectsLine(start, end, bottomLeft, bottomRight)
            || LineIntersectsLine(start, end, topRight, topLeft);
    }

    public static bool CircleIntersectsLine(Vector2 center, float radius, Vector2 start, Vector2 end)
    {
        float radiusSquared = radius * radius;
        if (LengthSquared(start - center) <= radiusSquared || LengthSquared(end - center) <= radiusSquared) return true;
        Vector2 offset = center - start, line = end - start;
        float lengthSquared = LengthSquared(line);
        Vector2 foot = line * ((offset.X * line.X + offset.Y * line.Y) / lengthSquared);
        if (LengthSquared(offset - foot) > radiusSquared) return false;
        return lengthSquared >= LengthSquared(foot) && lengthSquared >= LengthSquared(foot - line);
    }

    /// <summary>Whether a circle touches an edge of a rectangle. One wholly inside does not.</summary>
    public static bool CircleIntersectsRectBounds(Vector2 center, float radius, Rectangle area)
    {
        Vector2 bottomLeft = area.Min, topRight = area.Max, topLeft = new(area.Left, area.Top), bottomRight = new(area.Right, area.Bottom);
        return CircleIntersectsLine(center, radius, bottomLeft, topLeft)
            || CircleIntersectsLine(center, radius, bottomRight, topRight)
            || CircleIntersectsLine(center, radius, bottomLeft, bottomRight)
            || CircleIntersectsLine(center, radius, topLeft, topRight);
    }

    /// <summary>Whether a segment widened by a radius touches a rectangle.</summary>
    public static bool CapsuleIntersectsRect(Vector2 start, Vector2 end, float radius, Rectangle area) =>
        LineIntersectsRect(start, end, area)
        || CircleIntersectsRectBounds(start, radius, area)
        || CircleIntersectsRectBounds(end, radius, area)
        || CircleIntersectsLine(area.Min, radius, start, end)
        || CircleIntersectsLine(new Vector2(area.Left, area.Top), radius, start, end)
        || CircleIntersectsLine(new Vector2(area.Right, area.Bottom), radius, start, end)
        || CircleIntersectsLine(area.Max, radius, start, end);

    public static bool IsPointInTriangle(Vector2 point, Vector2 a, Vector2 b, Vector2 c)
    {
        double abX = (double)b.X - a.X, abY = (double)b.Y - a.Y, acX = (double)c.X - a.X, acY = (double)c.Y - a.Y;
        double shareB = (((double)point.Y - a.Y) * acX + a.X * acY - point.X * acY) / (abY * acX - abX * acY);
        if (!(shareB >= 0)) return false;
        double shareC = ((double)point.Y - a.Y - shareB * abY) / acY;
        return shareC >= 0 && shareB + shareC <= 1;
    }

    public static float CalculateSphereVolume(float radius) => radius * radius * radius * 4.1887903f;
    public static float CalculateMass(float density, float volume) => density * volume;

    /// <summary>Whether a value is zero but for the last few steps above it.</summary>
    public static bool IsNearZero(float value) => MathF.Abs(value) < 8 * float.Epsilon;
}
