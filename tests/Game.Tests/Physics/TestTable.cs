/*
 * Puts cushions, pockets and balls together with a simulation, and listens to it itself, so that a
 * test can read what happened from Contacts, Rebounds and Captured. The geometry comes from
 * Standard or, for a table in the game's content, from Designed; both hold no balls. With then
 * makes a new table on the same cushions and pockets, with its own balls, simulation and lists. A
 * test calls Play to run a shot to its end, or steps the Simulation itself.
 */
using System.Numerics;
using Engine.Content;
using Engine.Objects;
using Engine.Tests;
using Game.Levels;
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

    /// <summary>
    /// Must stay below Factors: static fields are set in the order they are written, and the
    /// constructor hands Factors to the simulation.
    /// </summary>
    public static readonly TestTable Standard =
        new(CushionLinesContainer.Create([new CushionDefinition(StandardTableShape.Outline)], 10, 3.8004751f), StandardTableShape.Pockets, []);

    private static readonly Dictionary<string, TestTable> designed = [];

    private TestTable(CushionLinesContainer cushions, IReadOnlyList<Pocket> pockets, IReadOnlyList<BallBody> balls)
    {
        Cushions = cushions;
        Pockets = pockets;
        Balls = balls;
        Simulation = new TableSimulation(balls, pockets, cushions, Factors, this);
    }

    /// <summary>The folder of the game's content.</summary>
    public static string Content
    {
        get
        {
            // Climbs from the folder of the test's binaries until one holds content/templates.
            // Above the root the folder becomes null, and Path.Combine throws.
            string folder = AppContext.BaseDirectory;
            while (!Directory.Exists(Path.Combine(folder, "content", "templates"))) folder = Path.GetDirectoryName(folder);
            return Path.Combine(folder, "content");
        }
    }

    /// <summary>The names of all tables in the game's content, and of the levels that build something on theirs.</summary>
    public static IEnumerable<string> Designs => Directory.GetFiles(Path.Combine(Content, "templates/tables"), "Table*.json")
        .Concat(Directory.GetFiles(Path.Combine(Content, "levels")).Where(static level => File.ReadAllText(level).Contains("\"EdgeCollider\"")))
        .Select(Path.GetFileNameWithoutExtension);

    public static TestTable Designed(string name)
    {
        // A design is loaded once and then kept. The run that loaded it ends with this method; the
        // cushions and pockets are used on after that.
        if (designed.TryGetValue(name, out TestTable table)) return table;
        using TestRun run = new();
        ContentFiles.Add(new ContentFolder(Content));
        // A name from Designs is either a table's template, which starts with "Table", or a level,
        // whose layout brings its own table.
        SceneObject template = name.StartsWith("Table") ? Templates.Get(name) : LevelFile.ReadLayout(name).Table;
        TableProperties properties = EngineObject.Instantiate(template).GetComponent<TableProperties>();
        return designed[name] = new TestTable(properties.Container, properties.GetPockets(), []);
    }

    public CushionLinesContainer Cushions { get; }
    public IReadOnlyList<Pocket> Pockets { get; }
    public IReadOnlyList<BallBody> Balls { get; }
    public TableSimulation Simulation { get; }
    public List<Contact> Contacts { get; } = [];
    /// <summary>Speed and spin of the ball of each contact, just after it.</summary>
    public List<(Vector2 Velocity, Vector3 Spin)> Rebounds { get; } = [];
    public List<BallBody> Captured { get; } = [];

    public TestTable With(params IReadOnlyList<BallBody> balls) => new(Cushions, Pockets, balls);

    public static BallBody Ball(float x, float y, float speedX = 0, float speedY = 0, Vector3 spin = default) =>
        new() { Position = new Vector2(x, y), Velocity = new Vector2(speedX, speedY), Spin = spin, Radius = Radius, Phase = BallPhase.InPlay };

    /// <summary>Sixteen balls, the cue ball first, racked with the given gap between them.</summary>
    public static List<BallBody> Rack(float gap)
    {
        List<BallBody> balls = [Ball(-63.5f, 0)];
        float distance = 2 * Radius + gap;
        for (int row = 0; row < 5; row++)
        {
            // Rows are the height of an equilateral triangle apart, so neighbours in a row and
            // across rows are equally far from each other. Without a gap that is 7.6 between
            // centres and 6.58 between rows. Five rows make 1 + 2 + 3 + 4 + 5 = 15 balls.
            for (int i = 0; i <= row; i++) balls.Add(Ball(63.5f + row * distance * MathF.Sqrt(0.75f), (i - row / 2f) * distance));
        }
        return balls;
    }

    /// <summary>Simulates until everything rests. Answers the seconds that took, or infinity when it never ends.</summary>
    public float Play()
    {
        // Gives up after 10,000 slices of 0.005, which is 50 seconds of play.
        for (int steps = 0; steps < 10_000; steps++)
        {
            // The slice that finds everything at rest is not counted, so a table where nothing
            // moves answers 0.
            if (!Simulation.Process(Slice)) return steps * Slice;
        }
        return float.PositiveInfinity;
    }

    public void OnCaptured(BallBody ball) => Captured.Add(ball);
    public void OnLeftTable(BallBody ball) { }

    public void OnContact(in Contact contact)
    {
        Contacts.Add(contact);
        // The values are copied now, because the ball moves on after the call. Both lists grow
        // together, so the same index means the same contact.
        Rebounds.Add((contact.Ball.Velocity, contact.Ball.Spin));
    }
}
