/*
 * Times a whole break and a single aim search on a standard table. Both work on the same sixteen
 * balls, with the cue ball at index 0; SetUp hands the array to the simulation and the search, and
 * Rack resets the balls in place. The class is its own listener with empty handlers, so reporting
 * events costs next to nothing.
 */
using System.Numerics;
using BenchmarkDotNet.Attributes;
using Game.Physics;
using Game.Physics.Cushions;
using Game.Physics.Simulation;

/// <summary>A full break, played to rest, has to stay below 2 ms; foreseeing a shot below 0.1 ms.</summary>
[MemoryDiagnoser]
public class TableBenchmarks : ISimulationListener
{
    private const float Radius = 3.8f;
    private static readonly CushionLinesContainer cushions =
        CushionLinesContainer.Create([new CushionDefinition(StandardTableShape.Outline)], 10, TableProperties.StandardBallRadius);

    private readonly BallBody[] balls = [.. Enumerable.Range(0, 16).Select(static _ => new BallBody { Radius = Radius })];
    private readonly MotionFactors factors = new()
    {
        SlidingReduction = 196,
        RollingReduction = 10.878f,
        SideSpinReduction = 9.8f,
        EquilibriumTime = 0.0014577f,
        LinearToAngular = 2.5f,
        CushionFriction = 0.2f,
        CushionRestitution = 0.804f,
        CushionSpin = 0.54f,
        PocketPull = 120,
        CapturedPull = 1.5f
    };
    private TableSimulation simulation;
    private AimSearch aim;
    private float angle;

    [GlobalSetup]
    public void SetUp()
    {
        simulation = new TableSimulation(balls, StandardTableShape.Pockets, cushions, factors, this);
        aim = new AimSearch(balls, StandardTableShape.Pockets, cushions);
        Rack();
    }

    [Benchmark]
    public int FullBreak()
    {
        // The last break left the balls scattered or pocketed; racking makes each call play the
        // same shot.
        Rack();
        CueStrike.Apply(balls[0], 685, 685, 0.01f, new Vector2(0, 0.5f));
        int steps = 0;
        while (simulation.Process(Table.LogicalFrameTime)) steps++;
        return steps;
    }

    /// <summary>
    /// The angle grows with each call, so successive searches look in different directions.
    /// </summary>
    [Benchmark]
    public AimPrediction Aim() => aim.Find(balls[0], PlaneMath.PointInCircle(angle += 0.01f, 1));

    private void Rack()
    {
        Place(balls[0], -63.5f, 0);
        int next = 1;
        for (int row = 0; row < 5; row++)
        {
            // Row 2 is at x = 76.666 with y = -7.602, 0 and 7.602. Neighbours are about 7.602
            // apart, just over the diameter of 7.6, so no balls overlap at the start.
            for (int i = 0; i <= row; i++) Place(balls[next++], 63.5f + row * 6.583f, (i - row / 2f) * 7.602f);
        }
    }

    private static void Place(BallBody ball, float x, float y)
    {
        ball.Stop();
        ball.Position = new Vector2(x, y);
        ball.Phase = BallPhase.InPlay;
        ball.Pocket = null;
    }

    void ISimulationListener.OnCaptured(BallBody ball) { }
    void ISimulationListener.OnLeftTable(BallBody ball) { }
    void ISimulationListener.OnContact(in Contact contact) { }
}
