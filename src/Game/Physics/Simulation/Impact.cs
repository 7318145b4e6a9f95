using System.Numerics;

namespace Game.Physics.Simulation;

/// <summary>What a contact does to the balls that meet.</summary>
public static class Impact
{
    /// <summary>Two equal balls exchange their speeds along the line between them.</summary>
    public static void BetweenBalls(BallBody ball, BallBody other)
    {
        Vector2 normal = PlaneMath.Normalize(ball.Position - other.Position);
        Vector2 given = normal * Dot(ball.Velocity, normal), taken = normal * Dot(other.Velocity, normal);
        ball.Velocity = ball.Velocity - given + taken;
        other.Velocity = other.Velocity - taken + given;

        static float Dot(Vector2 a, Vector2 b) => a.X * b.X + a.Y * b.Y;
    }

    /// <summary>A ball bounces off a cushion that the angle turns into the x axis, the ball below it.</summary>
    public static void WithCushion(BallBody ball, float angle, in MotionFactors factors)
    {
        float cos = PlaneMath.Cos(angle), sin = PlaneMath.Sin(angle), radius = ball.Radius;
        Vector2 velocity = ball.Velocity;
        Vector3 spin = ball.Spin;
        float along = cos * velocity.X - sin * velocity.Y, towards = cos * velocity.Y + sin * velocity.X;
        float rollX = cos * spin.X - sin * spin.Y, rollY = cos * spin.Y + sin * spin.X;

        rollX -= towards * factors.CushionSpin / radius;
        float sliding = along - spin.Z * radius;
        float grip = MathF.Min(MathF.Abs(sliding) / factors.LinearToAngular, 2 * factors.CushionFriction * MathF.Abs(towards));
        if (sliding > 0) grip = -grip;
        along += grip / factors.LinearToAngular;
        towards = -towards * factors.CushionRestitution;

        ball.Velocity = new Vector2(cos * along + sin * towards, -sin * along + cos * towards);
        ball.Spin = new Vector3(cos * rollX + sin * rollY, -sin * rollX + cos * rollY, spin.Z - grip * factors.LinearToAngular / radius);
    }
}
