/*
 * Checks where a ball may be put and what the aiming aid foretells. BallPlacement is asked about
 * legal spots and told to respot balls among random layouts. AimSearch makes its forecast from the
 * resting layout, and the real simulation then plays the same shot to confirm it. Random layouts
 * come from fixed seeds, so a failure can be repeated.
 */
using System.Numerics;
using Game.Physics;
using Game.Physics.Simulation;
using Xunit;

namespace Game.Tests.Physics;

public class PlacementTests
{
    /// <summary>However crowded the table and wherever the spot, a ball ends up free of everything, and near if it can.</summary>
    [Theory]
    [InlineData(RespotRule.FindBestFit)]
    [InlineData(RespotRule.FindBestFitConsiderBorder)]
    public void ARespottedBallFindsRoom(RespotRule rule)
    {
        Random random = new(4);
        for (int i = 0; i < 100; i++)
        {
            List<BallBody> balls = RandomShots.Next(TestTable.Standard, random, isBreak: i % 3 == 0);
            BallPlacement placement = new(balls, TestTable.Standard.Pockets, TestTable.Standard.Cushions);
            // Reaches 150 to each side and 75 up and down, so some wishes lie beyond the cushions.
            Vector2 wished = new((random.NextSingle() - 0.5f) * 300, (random.NextSingle() - 0.5f) * 150);
            // Has to be asked before Respot, which moves the ball.
            bool wasFree = placement.IsLegalSpot(balls[0], wished), wasInside = placement.IsBallInBounds(wished, TestTable.Radius);
            placement.Respot(balls[0], wished, rule);

            Assert.True(placement.IsLegalSpot(balls[0], balls[0].Position), $"{wished} gave {balls[0].Position}");
            Assert.False(balls[0].IsMoving);
            // A free spot must be taken exactly. A taken one inside the table must yield a place
            // within 30, and for a wish outside any legal spot will do.
            if (wasFree) Assert.Equal(wished, balls[0].Position);
            else if (wasInside) Assert.True(Vector2.Distance(wished, balls[0].Position) < 30, $"{wished} gave {balls[0].Position}");
        }
    }

    [Theory]
    [InlineData(-60, true)]
    [InlineData(0, false)] // in the well
    [InlineData(60, true)]
    public void CornersAtItsVeryHeightDoNotMisleadABall(float x, bool isOnCloth)
    {
        // The ball stays at y = 0, level with corners of this table's outline, and x leads from
        // the cloth over the well to the cloth again.
        TestTable table = TestTable.Designed("TableOctagon");
        Assert.Equal(isOnCloth, new BallPlacement([], table.Pockets, table.Cushions).IsBallInBounds(new(x, 0), TestTable.Radius));
    }

    [Fact]
    public void ABallThatMustMakeRoomSlidesPastTheOthers()
    {
        // Four balls at 0, 7.6, 15.2 and 22.8, each touching the next.
        BallBody[] row = [.. Enumerable.Range(0, 4).Select(i => TestTable.Ball(i * 7.6f, 0))];
        BallPlacement placement = new(row, TestTable.Standard.Pockets, TestTable.Standard.Cushions);
        // The wish is taken by the first ball, and moving right meets the second and third. The
        // first free place is 22.8, where the moved ball itself lay, so it must not count as its
        // own obstacle.
        placement.Respot(row[3], Vector2.Zero, RespotRule.MoveRight);
        Assert.Equal(3 * 7.6, row[3].Position.X, 0.001);
    }

    /// <summary>What the guideline shows is what the shot does.</summary>
    [Fact]
    public void TheFirstContactIsForeseen()
    {
        Random random = new(5);
        for (int i = 0; i < 100; i++)
        {
            List<BallBody> balls = RandomShots.Next(TestTable.Standard, random, isBreak: false);
            AimSearch search = new(balls, TestTable.Standard.Pockets, TestTable.Standard.Cushions);
            Vector2 way = PlaneMath.PointInCircle(random.NextSingle() * PlaneMath.FullTurn, 1);
            // Found while the ball is still at rest; the shot below changes its position and
            // velocity.
            AimPrediction foreseen = search.Find(balls[0], way);

            balls[0].Velocity = way * 400;
            // The spin of a ball that rolls without sliding, at right angles to its velocity and
            // of size speed / radius.
            balls[0].Spin = new Vector3(balls[0].Velocity.Y, -balls[0].Velocity.X, 0) / TestTable.Radius;
            TestTable table = TestTable.Standard.With(balls);
            while (table.Contacts.Count == 0) table.Simulation.Process(TestTable.Slice);
            Assert.Equal((table.Contacts[0].Kind, table.Contacts[0].Other), (foreseen.Kind, foreseen.Target));
            // Without a target ball the contact was with something fixed, and no departure is
            // compared.
            if (foreseen.Target == null) continue;
            // Both are unit vectors, so a distance of 0.05 allows about 3 degrees between the
            // directions.
            Assert.True(Vector2.Distance(Vector2.Normalize(table.Rebounds[0].Velocity), Vector2.Normalize(foreseen.CueBallDeparture)) < 0.05f);
        }
    }

    /// <summary>
    /// The end lies one radius beyond the ball's centre where it stops: from y = 45 the centre gets
    /// to 59.7, and 14.7 + 3.8 gives 18.5. A ball already touching gets a minimum of two radii, and
    /// one that only brushes the cushion keeps the full 20 of its way.
    /// </summary>
    [Theory]
    [InlineData(60, 45, 90, 18.5)] // up to the cushion
    [InlineData(60, 59.7, 90, 2 * TestTable.Radius)] // the ball touches it already, and still shows its way
    [InlineData(60, 59.7, 1, 20)] // only brushes it
    [InlineData(115, 51.5, 45, 17.8)] // just into the corner pocket
    public void AStraightWayEndsAtACushionOrPocket(float x, float y, float degrees, float length)
    {
        AimSearch search = new([], TestTable.Standard.Pockets, TestTable.Standard.Cushions);
        Vector2 start = new(x, y), way = PlaneMath.PointInCircle(degrees * PlaneMath.DegreesToRadians, 20);
        Assert.Equal(length, Vector2.Distance(start, search.FindWayEnd(start, way, TestTable.Radius)), 0.1f);
    }
}
