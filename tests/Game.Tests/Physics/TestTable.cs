using System.Numerics;
using Engine.Drawing;
using Game.Physics;
using Game.Physics.Cushions;
using Game.Physics.Simulation;

namespace Game.Tests.Physics;

/// <summary>A table with balls, ready for a shot.</summary>
internal sealed class TestTable : ISimulationListener
{
    public const float Radius = 3.8f, Slice = 0.005f;

    // The numbers of the standard settings, worked out by hand.
    public static readonly MotionFactors Factors = new()
    {
        SlidingReduction = 196, RollingReduction = 10.878f, SideSpinReduction = 9.8f, EquilibriumTime = 0.0014577f, LinearToAngular = 2.5f,
        CushionFriction = 0.2f, CushionRestitution = 0.804f, CushionSpin = 0.54f, PocketPull = 120, CapturedPull = 1.5f
    };

    private static readonly Rectangle Area = new(-127, -63.5f, 254, 127);
    private static readonly IReadOnlyList<Vector2> Tight =
        StandardTableShape.GetTablePoints(StandardTableShape.GetTightCornerPocket(), StandardTableShape.GetTightSidePocket(), Area);
    private static readonly Vector2[] Block = [new(-30, -20), new(30, -20), new(20, 20), new(-20, 20)];

    public static readonly TestTable Standard = new(StandardTableShape.Outline);

    public static readonly IReadOnlyDictionary<string, TestTable> All = new Dictionary<string, TestTable>
    {
        ["standard"] = Standard,
        ["narrow mouths around a block"] = new(Tight, Block)
    };

    private TestTable(params IReadOnlyList<Vector2>[] outlines)
    {
        Cushions = CushionLinesContainer.Create([.. outlines.Select(points => new CushionDefinition(points))], 10, 3.8004751f);
    }

    private TestTable(TestTable table, IReadOnlyList<BallBody> balls)
    {
        Cushions = table.Cushions;
        Balls = balls;
        Simulation = new TableSimulation(balls, StandardTableShape.Pockets, Cushions, Factors, this);
    }

    public CushionLinesContainer Cushions { get; }
    public IReadOnlyList<BallBody> Balls { get; } = [];
    public TableSimulation Simulation { get; }
    public List<Contact> Contacts { get; } = [];
    /// <summary>Speed and spin of the ball of each contact, just after it.</summary>
    public List<(Vector2 Velocity, Vector3 Spin)> Rebounds { get; } = [];
    public List<BallBody> Captured { get; } = [];

    public TestTable With(params IReadOnlyList<BallBody> balls) => new(this, balls);

    public static BallBody Ball(float x, float y, float speedX = 0, float speedY = 0, Vector3 spin = default) =>
        new() { Position = new Vector2(x, y), Velocity = new Vector2(speedX, speedY), Spin = spin, Radius = Radius, Phase = BallPhase.InPlay };

    /// <summary>Sixteen balls, the cue ball first, racked with the given gap between them.</summary>
    public static List<BallBody> Rack(float gap)
    {
        List<BallBody> balls = [Ball(-63.5f, 0)];
        float distance = 2 * Radius + gap;
        for (int row = 0; row < 5; row++)
        {
            for (int i = 0; i <= row; i++) balls.Add(Ball(63.5f + row * distance * MathF.Sqrt(0.75f), (i - row / 2f) * distance));
        }
        return balls;
    }

    /// <summary>Simulates until everything rests. Answers the seconds that took, or infinity when it never ends.</summary>
    public float Play()
    {
        for (int steps = 0; steps < 10_000; steps++)
        {
            if (!Simulation.Process(Slice)) return steps * Slice;
        }
        return float.PositiveInfinity;
    }

    public void OnCaptured(BallBody ball) => Captured.Add(ball);
    public void OnLeftTable(BallBody ball) { }

    public void OnContact(in Contact contact)
    {
        Contacts.Add(contact);
        Rebounds.Add((contact.Ball.Velocity, contact.Ball.Spin));
    }
}
