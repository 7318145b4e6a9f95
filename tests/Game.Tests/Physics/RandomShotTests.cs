/*
 * Plays random shots on several table designs and checks that the simulation ends, leaves no ball
 * in a cushion or in another ball, and agrees exactly with PlainSimulation. PlayShots and
 * FindMisplaced do the shared work: one plays seeded shots, the other inspects the balls still in
 * play once they are at rest. The text describing a shot is built before it is played, since
 * playing changes the balls.
 */
using System.Numerics;
using Game.Physics;
using Game.Physics.Simulation;
using Xunit;

namespace Game.Tests.Physics;

public class RandomShotTests
{
    /// <summary>
    /// How far a ball may sink into a cushion. Two balls may overlap by twice this, 0.004, since
    /// each radius is reduced by it.
    /// </summary>
    private const float Rounding = 0.002f;

    public static TheoryData<string> Tables => [.. TestTable.Designs];

    [Theory, MemberData(nameof(Tables))]
    public void EveryShotEndsWithEveryBallInItsPlace(string name) => PlayShots(name, seed: 1, shots: 30);

    /// <summary>The same at length, for when the simulation itself was changed.</summary>
    [Theory(Explicit = true), MemberData(nameof(Tables))]
    public void ThousandsOfShotsEndWithEveryBallInItsPlace(string name) => PlayShots(name, seed: 3, shots: 20_000);

    /// <summary>Rounding leads such a ball into its cushion again and again, which must not cost it the contacts that count.</summary>
    [Theory]
    [InlineData("TableStandard", -20, -59.7f, 180, 100)]
    [InlineData("RoundThePier", 33.8f, 0, 90, 300)]
    public void ABallThatRunsAlongACushionStillMeetsWhatIsInItsWay(string name, float x, float y, float degrees, float power)
    {
        // At y = -59.7 the balls touch the long cushion. In the first case the cue ball runs along
        // it from x = -20 towards the other ball at -40.
        BallBody cueBall = TestTable.Ball(x, y), other = TestTable.Ball(-40, -59.7f);
        CueStrike.Apply(cueBall, power, 685, degrees * PlaneMath.DegreesToRadians, Vector2.Zero);
        TestTable table = TestTable.Designed(name).With(cueBall, other);
        table.Play();

        Assert.Null(FindMisplaced(table));
        // The upper bound catches a ball that strikes its cushion over and over; the lower one, a
        // shot that meets nothing.
        Assert.InRange(table.Contacts.Count, 1, 20);
        // In the other case the second ball is not in the way, so no contact with it is demanded.
        if (y == -59.7f) Assert.Contains(table.Contacts, contact => contact.Other == other);
    }

    /// <summary>Leaving out what cannot meet must not change a single bit.</summary>
    [Theory, InlineData("TableStandard"), InlineData("TableKeyholes"), InlineData("TableRoundHoles"), InlineData("TableCross")]
    public void ShortCutsChangeNothing(string name)
    {
        Random random = new(2);
        TestTable design = TestTable.Designed(name);
        for (int shot = 0; shot < 6; shot++)
        {
            List<BallBody> balls = RandomShots.Next(design, random, isBreak: shot % 3 == 0);
            TestTable table = design.With(balls);
            // Copied before Play, which moves the originals; both simulations must start from the
            // same state.
            List<BallBody> plainBalls =
                [.. balls.Select(ball => TestTable.Ball(ball.Position.X, ball.Position.Y, ball.Velocity.X, ball.Velocity.Y, ball.Spin))];
            PlainSimulation plain = new(plainBalls, table.Pockets, table.Cushions, TestTable.Factors);
            table.Play();
            while (plain.Process(TestTable.Slice)) { }

            Assert.Equal(plain.Contacts, table.Contacts.Count);
            // Compared without any tolerance, since a left-out search must not even change the
            // rounding.
            Assert.Equal(plainBalls.Select(ball => (ball.Position, ball.Phase)), balls.Select(ball => (ball.Position, ball.Phase)));
        }
    }

    private static void PlayShots(string name, int seed, int shots)
    {
        Random random = new(seed);
        TestTable design = TestTable.Designed(name);
        for (int shot = 0; shot < shots; shot++)
        {
            TestTable table = design.With(RandomShots.Next(design, random, isBreak: shot % 3 == 0));
            string start = $"shot {shot}, from {table.Balls[0].Position} at {table.Balls[0].Velocity} with {table.Balls[0].Spin}";
            // Play reports a shot that does not come to rest by a time that is not finite.
            Assert.True(float.IsFinite(table.Play()), $"{start} never ended");
            Assert.True(FindMisplaced(table) == null, $"{start} left {FindMisplaced(table)}");
        }
    }

    /// <summary>
    /// Describes the first misplaced ball, or returns null if there is none. Balls in pockets or
    /// off the table are not looked at.
    /// </summary>
    private static string FindMisplaced(TestTable table)
    {
        BallBody[] inPlay = [.. table.Balls.Where(ball => ball.Phase == BallPhase.InPlay)];
        // Given neither balls nor pockets, so that the bounds are judged by the cushions alone;
        // overlapping balls are looked for separately.
        BallPlacement placement = new([], [], table.Cushions);
        foreach (BallBody ball in inPlay)
        {
            if (!placement.IsBallInBounds(ball.Position, ball.Radius - Rounding)) return $"a ball in a cushion at {ball.Position}";
            BallBody other = inPlay.FirstOrDefault(other => other != ball && Vector2.Distance(ball.Position, other.Position) < 2 * (ball.Radius - Rounding));
            if (other != null) return $"balls in each other at {ball.Position} and {other.Position}";
        }
        return null;
    }
}
