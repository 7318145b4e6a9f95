using System.Numerics;
using Game.Physics.Cushions;

namespace Game.Physics.Simulation;

/// <summary>
/// How long a moving ball takes to reach something. Things that already touch while they approach meet at once: rounding
/// can leave a ball a hair before or behind the spot where a step ended in a contact.
/// </summary>
public static class ContactTime
{
    /// <summary>No contact within the limit.</summary>
    public const float None = float.MaxValue;

    private const float Tolerance = 1e-6f;
    private const float WidestTouchingGap = 0.00001f;
    private const float DeepestTouchingGap = -0.001f;
    // Balls that touch pass on no less than this: in a tight rack, rounding alone would keep them pushing for ever.
    private const float SlowestPush = 0.0001f;
    // The share of its speed by which rounding alone can lead a ball into the cushion that it runs along.
    private const float RoundedApproach = 1e-6f;

    public static float WithBall(BallBody ball, BallBody other, float limit)
    {
        float offsetX = other.Position.X - ball.Position.X, offsetY = other.Position.Y - ball.Position.Y;
        float speedX = other.Velocity.X - ball.Velocity.X, speedY = other.Velocity.Y - ball.Velocity.Y;
        float b = 2 * (speedX * offsetX + speedY * offsetY);
        if (b >= 0) return None;

        float reach = ball.Radius + other.Radius;
        float c = offsetX * offsetX + offsetY * offsetY - reach * reach;
        if (IsTouching(c, reach)) return -b > 2 * reach * SlowestPush ? 0 : None;

        float a = speedX * speedX + speedY * speedY;
        float discriminant = b * b - 4 * a * c;
        if (discriminant < 0) return None;
        return Within(limit, PlaneMath.SolveQuadraticFormulaWithDiscriminant(a, b, discriminant));
    }

    public static float WithSegment(BallBody ball, in CushionSegment segment, float limit)
    {
        Vector2 velocity = ball.Velocity, normal = segment.Normal, line = segment.Line;
        float approach = normal.X * velocity.X + normal.Y * velocity.Y;
        if (approach > 0) return None;

        float nearestX = ball.Position.X - ball.Radius * normal.X - segment.Start.X;
        float nearestY = ball.Position.Y - ball.Radius * normal.Y - segment.Start.Y;
        if (approach < 0 && ball.Phase == BallPhase.InPlay)
        {
            float gap = nearestX * normal.X + nearestY * normal.Y;
            float along = nearestX * line.X + nearestY * line.Y;
            if (gap is >= DeepestTouchingGap and <= WidestTouchingGap && along > 0 && along < PlaneMath.LengthSquared(line))
                return IsPushing(ball, -approach) ? 0 : None;
        }

        float denominator = line.Y * velocity.X - line.X * velocity.Y;
        if (PlaneMath.IsNearZero(denominator)) return None;
        float share = (velocity.X * nearestY - velocity.Y * nearestX) / denominator;
        if (!(share > 0 && share < 1)) return None;
        float time = (line.X * nearestY - line.Y * nearestX) / denominator;
        return time > 0 ? Within(limit, time) : None;
    }

    public static float WithPoint(BallBody ball, Vector2 point, float limit)
    {
        float offsetX = point.X - ball.Position.X, offsetY = point.Y - ball.Position.Y;
        Vector2 velocity = ball.Velocity;
        float b = -2 * (velocity.X * offsetX + velocity.Y * offsetY);
        if (b >= 0) return None;

        float distanceSquared = offsetX * offsetX + offsetY * offsetY, radiusSquared = ball.Radius * ball.Radius;
        if (ball.Phase == BallPhase.InPlay && IsTouching(distanceSquared - radiusSquared, ball.Radius))
            return IsPushing(ball, -b / (2 * ball.Radius)) ? 0 : None;

        float a = velocity.X * velocity.X + velocity.Y * velocity.Y;
        if (distanceSquared - b * b / (4 * a) >= radiusSquared) return None;
        return Within(limit, PlaneMath.SolveQuadraticFormula(a, b, distanceSquared - radiusSquared));
    }

    /// <summary>Whether a ball that touches a cushion runs into it, and not just along it.</summary>
    private static bool IsPushing(BallBody ball, float approach) => approach > SlowestPush + RoundedApproach * PlaneMath.Length(ball.Velocity);

    /// <summary>Whether a gap, given as the difference between squared distance and squared reach, is as good as closed.</summary>
    private static bool IsTouching(float squaredGap, float reach) =>
        squaredGap <= 2 * reach * WidestTouchingGap && squaredGap >= 2 * reach * DeepestTouchingGap;

    private static float Within(float limit, float time) => time < 0 || time - Tolerance > limit ? None : time;
}
