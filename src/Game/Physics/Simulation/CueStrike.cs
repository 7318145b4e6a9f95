using System.Numerics;

namespace Game.Physics.Simulation;

/// <summary>What a cue gives to the ball it hits.</summary>
public static class CueStrike
{
    /// <summary>
    /// A power up to the full power becomes a speed that grows gently at first. Spin y is top spin, in shares of that of a
    /// rolling ball, and spin x is side spin.
    /// </summary>
    public static void Apply(BallBody ball, float power, float fullPower, float angle, Vector2 spin)
    {
        float speed = (1 - MathF.Sqrt(MathF.Max(0, 1 - power / fullPower))) * fullPower;
        float sin = PlaneMath.Sin(angle), cos = PlaneMath.Cos(angle);
        ball.Velocity = new Vector2(speed * cos, speed * sin);
        ball.Spin = new Vector3(sin * speed * spin.Y / ball.Radius, -cos * speed * spin.Y / ball.Radius, speed * spin.X / ball.Radius);
    }
}
