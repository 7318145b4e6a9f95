/*
 * Makes up random shots that a seed can repeat, since each draw comes from the Random passed in.
 * Next either keeps a full rack for a break or clears it, lays a ball against a cushion half of
 * the time, and lets Scatter fill up the rest. The first ball in the list is the one that gets
 * speed and spin, so whatever is added first is the ball that is struck.
 */
using System.Numerics;
using Game.Physics;
using Game.Physics.Cushions;
using Game.Physics.Simulation;

namespace Game.Tests.Physics;

/// <summary>Shots of every kind: breaks, scattered balls, along a cushion from against it, with any power, direction and spin.</summary>
internal static class RandomShots
{
    private const float StrongestCue = 829;

    /// <summary>A break becomes another shot where the table has no room for the rack.</summary>
    public static List<BallBody> Next(TestTable table, Random random, bool isBreak)
    {
        BallPlacement empty = new([], table.Pockets, table.Cushions);
        List<BallBody> balls = TestTable.Rack(gap: 0);
        float speed = random.NextSingle() * StrongestCue, angle = random.NextSingle() * PlaneMath.FullTurn;
        // At no more than 2% of a full turn, the cue ball still heads for the rack.
        if (isBreak && balls.All(ball => empty.IsLegalSpot(ball, ball.Position))) angle *= 0.02f;
        else
        {
            balls.Clear();
            // One time in three the factor is 0 and the shot runs exactly along the cushion;
            // otherwise it is off by up to 0.005 or 0.01.
            if (random.Next(2) == 0) angle = LayAgainstACushion(table, random, balls) + random.Next(3) * (random.NextSingle() - 0.5f) * 0.01f;
            Scatter(table, random, balls, 1 + random.Next(16));
        }
        Vector2 spin = PlaneMath.PointInCircle(random.NextSingle() * PlaneMath.FullTurn, speed / TestTable.Radius);
        balls[0].Velocity = PlaneMath.PointInCircle(angle, speed);
        // With spin.Y at speed / Radius the ball rolls without sliding; spin.X turns it about the
        // upright axis.
        balls[0].Spin = new Vector3(MathF.Sin(angle) * spin.Y, -MathF.Cos(angle) * spin.Y, spin.X);
        return balls;
    }

    /// <summary>Adds a ball that touches a cushion, and answers an angle along that.</summary>
    private static float LayAgainstACushion(TestTable table, Random random, List<BallBody> balls)
    {
        BallPlacement placement = new([], table.Pockets, table.Cushions);
        while (true)
        {
            (int start, int end) = table.Cushions.Lines[random.Next(table.Cushions.Lines.Count)];
            CushionSegment cushion = new(table.Cushions.Points[start], table.Cushions.Points[end]);
            Vector2 place = cushion.Start + cushion.Line * random.NextSingle() + cushion.Normal * TestTable.Radius;
            // The radius is a hair smaller, so that rounding does not make a touching ball count
            // as overlapping. A refused place is drawn anew.
            if (!placement.IsLegalSpot(new() { Radius = TestTable.Radius - 0.0001f }, place)) continue;
            balls.Add(TestTable.Ball(place.X, place.Y));
            return PlaneMath.CalculateAngle(random.Next(2) == 0 ? cushion.Line : -cushion.Line);
        }
    }

    private static void Scatter(TestTable table, Random random, List<BallBody> balls, int count)
    {
        while (balls.Count < count)
        {
            BallBody ball = TestTable.Ball((random.NextSingle() - 0.5f) * 254, (random.NextSingle() - 0.5f) * 127);
            // The balls added so far take part in the check, which keeps them from overlapping.
            if (new BallPlacement(balls, table.Pockets, table.Cushions).IsLegalSpot(ball, ball.Position)) balls.Add(ball);
        }
    }
}
