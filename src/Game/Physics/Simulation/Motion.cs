using System.Numerics;

namespace Game.Physics.Simulation;

/// <summary>How a ball moves and turns while it meets nothing, and how the cloth slows it.</summary>
public static class Motion
{
    private const float Tolerance = 1e-6f;

    public static void Move(BallBody ball, float time)
    {
        ball.Position = new Vector2(ball.Position.X + ball.Velocity.X * time, ball.Position.Y + ball.Velocity.Y * time);
    }

    /// <summary>Turns the ball about its spin.</summary>
    public static void Rotate(BallBody ball, float time)
    {
        // Half the angle stays well below a radian within a step, where these few terms of sine and cosine are exact.
        float halfTime = time * 0.5f;
        Vector3 half = new(ball.Spin.X * halfTime, ball.Spin.Y * halfTime, ball.Spin.Z * halfTime);
        float square = half.X * half.X + half.Y * half.Y + half.Z * half.Z;
        float sine = 1 - square / 6 * (1 - square / 20 * (1 - square / 42));
        float cosine = 1 - square / 2 * (1 - square / 12 * (1 - square / 30 * (1 - square / 56)));
        float x = half.X * sine, y = half.Y * sine, z = half.Z * sine;
        Quaternion old = ball.Turn;
        ball.Turn = new Quaternion(
            cosine * old.X + x * old.W + y * old.Z - z * old.Y,
            cosine * old.Y + y * old.W + z * old.X - x * old.Z,
            cosine * old.Z + z * old.W + x * old.Y - y * old.X,
            cosine * old.W - x * old.X - y * old.Y - z * old.Z);
    }

    /// <summary>The cloth first makes a sliding ball roll, then slows the rolling one, and always wears its side spin down.</summary>
    public static void ApplyFriction(BallBody ball, float time, in MotionFactors factors)
    {
        if (!ball.IsMoving) return;
        float radius = ball.Radius;
        (float speedX, float speedY) = (ball.Velocity.X, ball.Velocity.Y);
        (float spinX, float spinY, float side) = (ball.Spin.X, ball.Spin.Y, ball.Spin.Z);

        float slideX = -speedX - radius * spinY, slideY = radius * spinX - speedY;
        float slide = MathF.Sqrt(slideX * slideX + slideY * slideY);
        float timeToRoll = slide * factors.EquilibriumTime;
        if (timeToRoll > Tolerance)
        {
            float change = MathF.Min(timeToRoll, time) * factors.SlidingReduction / slide;
            float changeX = slideX * change, changeY = slideY * change;
            speedX += changeX;
            speedY += changeY;
            spinX -= factors.LinearToAngular * changeY / radius;
            spinY += factors.LinearToAngular * changeX / radius;
        }
        if (time > timeToRoll)
        {
            float speed = MathF.Sqrt(speedX * speedX + speedY * speedY);
            float kept = speed > 0 ? MathF.Max(0, 1 - (time - timeToRoll) * factors.RollingReduction / speed) : 0;
            speedX *= kept;
            speedY *= kept;
            spinX = speedY / radius;
            spinY = -speedX / radius;
        }
        float worn = factors.SideSpinReduction * time;
        side = side > 0 ? MathF.Max(0, side - worn) : MathF.Min(0, side + worn);

        ball.Velocity = new Vector2(speedX, speedY);
        ball.Spin = new Vector3(spinX, spinY, side);
    }
}
