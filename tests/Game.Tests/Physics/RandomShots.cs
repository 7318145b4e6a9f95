using System.Numerics;
using Game.Physics;
using Game.Physics.Simulation;

namespace Game.Tests.Physics;

/// <summary>Shots of every kind: breaks, scattered balls, any power, direction and spin.</summary>
internal static class RandomShots
{
    private const float StrongestCue = 829;

    public static List<BallBody> Next(TestTable table, Random random, bool isBreak)
    {
        List<BallBody> balls = isBreak ? TestTable.Rack(gap: 0) : Scatter(table, random, 1 + random.Next(16));
        float speed = random.NextSingle() * StrongestCue, angle = random.NextSingle() * PlaneMath.FullTurn;
        if (isBreak) angle *= 0.02f;
        Vector2 spin = PlaneMath.PointInCircle(random.NextSingle() * PlaneMath.FullTurn, speed / TestTable.Radius);
        balls[0].Velocity = PlaneMath.PointInCircle(angle, speed);
        balls[0].Spin = new Vector3(MathF.Sin(angle) * spin.Y, -MathF.Cos(angle) * spin.Y, spin.X);
        return balls;
    }

    private static List<BallBody> Scatter(TestTable table, Random random, int count)
    {
        List<BallBody> balls = [];
        while (balls.Count < count)
        {
            BallBody ball = TestTable.Ball((random.NextSingle() - 0.5f) * 254, (random.NextSingle() - 0.5f) * 127);
            if (new BallPlacement(balls, table.Pockets, table.Cushions).IsLegalSpot(ball, ball.Position)) balls.Add(ball);
        }
        return balls;
    }
}
