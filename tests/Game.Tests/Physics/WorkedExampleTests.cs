using System.Numerics;
using Game.Physics;
using Game.Physics.Simulation;
using Xunit;

namespace Game.Tests.Physics;

/// <summary>Shots whose outcome was worked out separately, from the laws of motion or by hand.</summary>
public class WorkedExampleTests
{
    private const float Radius = TestTable.Radius, Top = 63.5f, Right = 127;

    [Fact]
    public void ARollingBallLosesItsSpeedEvenly()
    {
        BallBody ball = TestTable.Ball(-60, 0, 50, 0, new Vector3(0, -50 / Radius, 0));
        float time = TestTable.Standard.With(ball).Play();

        // v / a seconds and v² / 2a units, and half a slice more: friction comes after each slice.
        Assert.Equal(50 / 10.878, time, 0.006);
        Assert.Equal(-60 + 50 * 50 / (2 * 10.878) + 50 * 0.0025, ball.Position.X, 0.01);
    }

    /// <summary>Whatever the spin, a ball ends up rolling at 5/7 of its speed and 2/7 of the speed its spin would roll at.</summary>
    [Theory]
    [InlineData(0, 5 / 7.0)]
    [InlineData(1, 1)]
    [InlineData(-1, 3 / 7.0)]
    [InlineData(-4, -3 / 7.0)]
    public void ASlidingBallStartsToRoll(float topSpin, double share)
    {
        const float Speed = 50;
        BallBody ball = TestTable.Ball(0, 0, Speed, 0, new Vector3(0, -topSpin * Speed / Radius, 0));
        TestTable table = TestTable.Standard.With(ball);
        double sliding = Math.Abs(1 - topSpin) * Speed * 2 / 7 / 196;
        int slices = (int)Math.Ceiling(sliding / TestTable.Slice);
        for (int i = 0; i < slices; i++) table.Simulation.Process(TestTable.Slice);

        double rolled = slices * TestTable.Slice - sliding;
        Assert.Equal(share * Speed - Math.Sign(share) * rolled * 10.878, ball.Velocity.X, 0.01);
        Assert.Equal(-ball.Velocity.X / Radius, ball.Spin.Y, 0.001);
    }

    [Fact]
    public void SideSpinAloneKeepsAShotGoing()
    {
        BallBody ball = TestTable.Ball(0, 0, spin: new Vector3(0, 0, -4.9f));
        Assert.Equal(0.5, TestTable.Standard.With(ball).Play(), 0.006);
        Assert.Equal(Vector2.Zero, ball.Position);
    }

    /// <summary>Hit full, the cue ball stands for a moment, then its spin carries it on or back.</summary>
    [Theory]
    [InlineData(1, 2 / 7.0)]
    [InlineData(0, 0)]
    [InlineData(-1, -2 / 7.0)]
    public void TopSpinFollowsAndBackSpinDraws(float topSpin, double share)
    {
        const float Speed = 60;
        BallBody cueBall = TestTable.Ball(0, 0, Speed, 0, new Vector3(0, -topSpin * Speed / Radius, 0));
        BallBody target = TestTable.Ball(2 * Radius + 0.1f, 0);
        TestTable table = TestTable.Standard.With(cueBall, target);
        for (int i = 0; i < 20; i++) table.Simulation.Process(TestTable.Slice);

        Assert.Equal(share * Speed, cueBall.Velocity.X, 0.6);
        Assert.True(target.Velocity.X > 0.7f * Speed);
    }

    /// <summary>Worked out for a ball that comes in along a cushion at 60, towards it at 80, with a side spin of 10.</summary>
    [Theory]
    [InlineData(40, Top, 1, 0, 0, 1)]
    [InlineData(40, -Top, -1, 0, 0, -1)]
    [InlineData(Right, 20, 0, -1, 1, 0)]
    [InlineData(-Right, 20, 0, 1, -1, 0)]
    public void ACushionBouncesAndGrips(float x, float y, float alongX, float alongY, float towardsX, float towardsY)
    {
        Vector2 along = new(alongX, alongY), towards = new(towardsX, towardsY);
        Vector2 position = new Vector2(x, y) - towards * (Radius + 0.1f), velocity = along * 60 + towards * 80;
        BallBody ball = TestTable.Ball(position.X, position.Y, velocity.X, velocity.Y, new Vector3(0, 0, 10));
        TestTable table = TestTable.Standard.With(ball);
        table.Simulation.Process(TestTable.Slice);

        // The contact point slides at 60 - 10 · 3.8 = 22, so the cushion grips with 22 / 2.5 = 8.8, below its bound of 0.4 · 80.
        (Vector2 rebound, Vector3 spin) = Assert.Single(table.Rebounds);
        Assert.Equal(60 - 8.8 / 2.5, Vector2.Dot(rebound, along), 0.001);
        Assert.Equal(-80 * 0.804, Vector2.Dot(rebound, towards), 0.001);
        Assert.Equal(10 + 8.8 * 2.5 / 3.8, spin.Z, 0.001);
        Assert.Equal(-80 * 0.54 / 3.8, spin.X * alongX + spin.Y * alongY, 0.001);
    }

    [Fact]
    public void AJawBouncesAlongTheLineToItsTip()
    {
        Vector2 tip = new(-7.8f, Top);
        BallBody ball = TestTable.Ball(-5.8f, 55, 0, 100, new Vector3(100 / Radius, 0, 0));
        TestTable table = TestTable.Standard.With(ball);
        while (table.Contacts.Count == 0) table.Simulation.Process(TestTable.Slice);

        // The ball meets the tip 2 to its left. Along the line between them the cushion gives back 0.804; across it the grip
        // takes 1 / 6.25 of the sliding speed.
        Assert.Equal(ContactKind.Point, table.Contacts[0].Kind);
        Assert.Equal(tip, table.Contacts[0].PointA);
        double across = 2 / 3.8, towards = Math.Sqrt(1 - across * across);
        double normalSpeed = -0.804 * towards * 100, slidingSpeed = across * 100 * (1 - 1 / 6.25);
        (Vector2 rebound, _) = table.Rebounds[0];
        Assert.Equal(-across * normalSpeed + towards * slidingSpeed, rebound.X, 0.6);
        Assert.Equal(towards * normalSpeed + across * slidingSpeed, rebound.Y, 0.6);
    }

    [Fact]
    public void APocketBendsThePathOfABallThatPassesIt()
    {
        Pocket pocket = new(Vector2.Zero, Vector2.Zero, 8, new Vector2(100, 0), [], 0, Vector2.Zero);
        BallBody ball = TestTable.Ball(-20, 6, 200, 0);
        TableSimulation simulation = new([ball], [pocket], TestTable.Standard.Cushions, TestTable.Factors, new SilentListener());
        while (ball.Position.X < 20) simulation.Process(TestTable.Slice);

        // For 2 · √(8² - 6²) / 200 seconds it swings towards the centre, as on a spring of strength 120.
        double time = 2 * Math.Sqrt(8 * 8 - 6 * 6) / 200;
        Assert.Equal(BallPhase.InPlay, ball.Phase);
        Assert.Equal(-6 * Math.Sqrt(120) * Math.Sin(Math.Sqrt(120) * time), ball.Velocity.Y, 1.5);
    }

    /// <summary>A blow runs through a row of touching balls, and only the last one leaves.</summary>
    [Fact]
    public void TouchingBallsPassABlowOn()
    {
        BallBody[] row = [.. Enumerable.Range(0, 6).Select(i => TestTable.Ball(i * 2 * Radius, 10))];
        BallBody cueBall = TestTable.Ball(-30, 10, 200, 0);
        TestTable table = TestTable.Standard.With([.. row, cueBall]);
        while (table.Contacts.Count < 6) table.Simulation.Process(TestTable.Slice);

        Assert.True(row[^1].Velocity.X > 150);
        Assert.All(row[..^1], ball => Assert.True(ball.Velocity.Length() < 0.01f));
    }

    /// <summary>Rounding can leave a ball a hair inside or before what it touches; it must not get through.</summary>
    [Fact]
    public void ABallThatLiesAtTheCushionBouncesOffIt()
    {
        for (int i = 0; i < 500; i++)
        {
            float angle = 0.05f + i * 0.006f;
            BallBody ball = TestTable.Ball(40, Top - Radius + (i % 5 - 2) * 0.000004f, 300 * MathF.Cos(angle), 300 * MathF.Sin(angle));
            TestTable.Standard.With(ball).Simulation.Process(TestTable.Slice);
            Assert.True(ball.Velocity.Y < 0 && ball.Position.Y < Top - Radius, $"angle {angle}");
        }
    }

    [Fact]
    public void ABallThatMeetsNothingLeavesNoGarbage()
    {
        TestTable table = TestTable.Standard.With(TestTable.Ball(-100, 5, 100, 0), TestTable.Ball(100, 30, -100, 0));
        table.Simulation.Process(TestTable.Slice);
        long before = GC.GetAllocatedBytesForCurrentThread();
        for (int i = 0; i < 100; i++) table.Simulation.Process(TestTable.Slice);
        Assert.Equal(before, GC.GetAllocatedBytesForCurrentThread());
    }

    /// <summary>Recorded once: every machine must come to the same break, to the last bit.</summary>
    [Fact]
    public void ABreakIsTheSameEverywhere()
    {
        List<BallBody> balls = TestTable.Rack(gap: 0.001f);
        CueStrike.Apply(balls[0], 685, 685, 0.03f, new Vector2(0.3f, 0.5f));
        TestTable table = TestTable.Standard.With(balls);
        table.Play();

        uint sum = 0;
        foreach (BallBody ball in balls)
        {
            sum = sum * 31 + BitConverter.SingleToUInt32Bits(ball.Position.X);
            sum = sum * 31 + BitConverter.SingleToUInt32Bits(ball.Position.Y);
        }
        Assert.Equal((57, 1654879261u), (table.Contacts.Count, sum));
    }
}
