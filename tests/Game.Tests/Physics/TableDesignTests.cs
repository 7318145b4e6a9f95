using System.Numerics;
using Game.Physics;
using Game.Physics.Simulation;
using Xunit;

namespace Game.Tests.Physics;

/// <summary>What every table in the content must keep to.</summary>
public class TableDesignTests
{
    public static TheoryData<string> Tables => [.. TestTable.Designs];

    [Theory, MemberData(nameof(Tables))]
    public void EveryPocketTakesABallAndLetsItLeave(string name)
    {
        TestTable design = TestTable.Designed(name);
        foreach (Pocket pocket in design.Pockets)
        {
            // Closer, friction can hold a captured ball before it is out of sight.
            Assert.True(Vector2.Distance(pocket.Position, pocket.AcceleratePosition) >= 2 * pocket.Radius + 10.2f);

            Vector2 start = pocket.Position + (pocket.AimPosition - pocket.Position) * 5, speed = PlaneMath.Normalize(pocket.AimPosition - start) * 60;
            BallBody ball = TestTable.Ball(start.X, start.Y, speed.X, speed.Y);
            TestTable table = design.With(ball);
            Assert.True(float.IsFinite(table.Play()));
            Assert.Same(pocket, ball.Pocket);
            Assert.Equal(BallPhase.Off, ball.Phase);
        }
    }

    /// <summary>Wherever the hand takes it, also over a wall or the floor, a ball lies where a shot can start.</summary>
    [Theory, MemberData(nameof(Tables))]
    public void ABallPutDownAnywhereFindsCloth(string name)
    {
        TestTable design = TestTable.Designed(name);
        List<BallBody> balls = RandomShots.Next(design, new Random(6), isBreak: false);
        BallPlacement placement = new(balls, design.Pockets, design.Cushions);
        // Many tables have corners at these heights.
        foreach (Vector2 wished in from x in Enumerable.Range(-7, 15) from y in Enumerable.Range(-4, 9) select new Vector2(x * 20, y * 17))
        {
            placement.Respot(balls[0], wished, RespotRule.FindBestFitConsiderBorder);
            Assert.True(Math.Abs(Windings(design, balls[0].Position) + 1) < 0.01, $"{wished} gave {balls[0].Position}");
            if (placement.IsLegalSpot(balls[0], wished)) Assert.Equal(wished, balls[0].Position);
        }
    }

    /// <summary>An outline that runs the wrong way lets balls out and keeps none in.</summary>
    [Theory, MemberData(nameof(Tables))]
    public void EveryCushionHoldsTheBallsInside(string name)
    {
        TestTable design = TestTable.Designed(name);
        BallPlacement placement = new([], design.Pockets, design.Cushions);
        foreach ((int start, int end) in design.Cushions.Lines)
        {
            Vector2 a = design.Cushions.Points[start], b = design.Cushions.Points[end];
            if (Vector2.Distance(a, b) < 2) continue;
            Vector2 along = PlaneMath.Normalize(b - a), inside = (a + b) / 2 + new Vector2(along.Y, -along.X) * 0.1f;
            Assert.True(placement.IsBallInBounds(inside, 0), $"{a} to {b}");
        }
    }

    /// <summary>How often the cushions run counter-clockwise around a place: -1 on the cloth, 0 outside and in a block.</summary>
    private static double Windings(TestTable table, Vector2 place) => table.Cushions.Lines
        .Select(line => (Start: table.Cushions.Points[line.Start] - place, End: table.Cushions.Points[line.End] - place))
        .Sum(line => Math.Atan2(Vector2.Cross(line.Start, line.End), Vector2.Dot(line.Start, line.End)) / Math.Tau);
}
