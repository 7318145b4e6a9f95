/*
 * Tests the table and ball components as the game uses them, with objects made from small
 * templates inside a test run. Each test makes its balls with MakeBall and hands them to SetUp,
 * which ties them to a table and to a RecordingMatch. Shots then run either frame by frame through
 * the run or at once through SkipTableAnimation. What the match was told is read back from its
 * lists, the rest from the balls and the table.
 */
using System.Numerics;
using Engine.Content;
using Engine.Drawing;
using Engine.Objects;
using Engine.Tests;
using Game.Physics;
using Xunit;

namespace Game.Tests.Physics;

public sealed class TableTests : IDisposable
{
    private const string TableTemplate = """
        { "Table": { "ballSettings": "@BallSettings", "physicsSettings": "@PhysicsSettings",
                     "ballStateInPlay": "@BallInPlay", "ballStateInPocket": "@BallInPocket", "ballStatePocketed": "@BallPocketed" },
          "StandardPoolTable": {} }
        """;

    /// <summary>
    /// The ball assets are the game's own, while the templates hold only the components that these
    /// tests need. The run must exist before MakeBall or SetUp asks for a template; as a field it
    /// is there before a test's body starts.
    /// </summary>
    private readonly TestRun run = new(
        ("assets/balls.json", File.ReadAllText(Path.Combine(TestTable.Content, "assets/physics/balls.json"))),
        ("templates/Table.json", TableTemplate),
        ("templates/CueBall.json", """{ "CircleCollider": { "radius": 3.8 }, "Ball": { "type": "Cue" } }"""),
        ("templates/SolidBall.json", """{ "CircleCollider": { "radius": 3.8 }, "Ball": { "type": "Solid", "number": 1, "ballSettings": "@BallSettings" } }"""));
    private readonly RecordingMatch match = new();

    public void Dispose() => run.Dispose();

    [Fact]
    public void TheMatchHearsEachContactAsItHappensAndTheEndOnce()
    {
        // Straight into the top right pocket; the cue ball follows up to the cushions.
        Vector2 pocket = StandardTableShape.Pockets[3].AimPosition, way = Vector2.Normalize(new Vector2(1, 1));
        // Both balls stand on the line at 45° through the aiming point, 60 and 30 before it, so a
        // shot at π / 4 hits the target full and sends it on along the same line.
        Ball cueBall = MakeBall("CueBall", pocket - way * 60), target = MakeBall("SolidBall", pocket - way * 30);
        Table table = SetUp(cueBall, target);
        List<(TableSound Sound, float Loudness)> sounds = [];
        table.SoundMade += (sound, loudness) => sounds.Add((sound, loudness));

        table.TakeShot(400, MathF.PI / 4, new Vector2(0, 1));
        // Twenty seconds at 60 frames each, enough for the shot to come to its end.
        run.Frames(60 * 20);

        Assert.False(table.Animating);
        Assert.Equal("balls", match.Heard[0]);
        Assert.Equal("pocket", match.Heard[1]);
        Assert.Equal("end", match.Heard[^1]);
        Assert.Single(match.Heard, "end");
        // Contacts must be told in the order in which they happened, so sorting their times
        // changes nothing.
        Assert.Equal(match.TimeStamps.Order(), match.TimeStamps);

        // Loudness is the shot's power as a share of the match's FullShotPower: 400 / 685 is about
        // 0.58.
        Assert.Equal((TableSound.WeakShot, 400 / 685f), sounds[0]);
        Assert.Contains((TableSound.Pocket, 1f), sounds);
        ShotResults results = table.ShotResults;
        Assert.Equal(
            (BallType.Solid, BallType.Solid, false), (results.FindFirstBallCollided(), results.FindFirstValidPocketedBall(), results.FindValidCushionsHit()));
        Assert.Same(target, results.PocketCollisions[0].Ball);
        Assert.False(target.SceneObject.IsActive);
        // The object in the scene follows the simulated ball, and takes its height from the ball's
        // state.
        Assert.Equal(new Vector3(cueBall.Position, cueBall.State.LocalZ), cueBall.Transform.Position);
    }

    /// <summary>Time runs in steps of its own: how often the picture is drawn must not change a shot.</summary>
    [Theory]
    [InlineData(1 / 144.0)]
    [InlineData(1 / 20.0)]
    public void FramesDoNotChangeAShot(double frame)
    {
        Ball cueBall = MakeBall("CueBall", new Vector2(-60, 3)), target = MakeBall("SolidBall", new Vector2(20, 0));
        Table table = SetUp(cueBall, target);
        Vector2 placed = target.Position;
        table.TakeShot(300, 0.01f, Vector2.Zero);
        while (table.Animating) run.Frame(frame);
        Vector2 reached = target.Position;

        // Both balls go back to where they began, and the same shot is played without frames in
        // between. The comparison has no tolerance: the same steps must give the same floats.
        cueBall.SpotAt(new Vector2(-60, 3));
        target.SpotAt(placed);
        table.TakeShot(300, 0.01f, Vector2.Zero);
        table.SkipTableAnimation();
        Assert.Equal(reached, target.Position);
    }

    [Fact]
    public void APottedBallComesBackWhereThereIsRoom()
    {
        Ball cueBall = MakeBall("CueBall", Vector2.Zero), target = MakeBall("SolidBall", new Vector2(50, 0));
        Table table = SetUp(cueBall, target);
        // The ball has to be out of play first, or the test would not show that a respot brings it
        // back.
        target.SetState(Library.Get<BallState>("BallPocketed"));

        table.RespotBall(target, new Vector2(1, 0), RespotRule.FindBestFit);
        Assert.True(target.IsInPlay() && target.SceneObject.IsActive);
        // The wished place is only 1 from the cue ball's centre. The nearest free one has the
        // balls touching, with their centres 2 · 3.8 = 7.6 apart.
        Assert.Equal(7.6, Vector2.Distance(cueBall.Position, target.Position), 0.001);
        Assert.True(table.IsLegalSpot(target, target.Position));
    }

    [Fact]
    public void ALineEndsAtTheFirstCushionOnItsWay()
    {
        Table table = SetUp(MakeBall("CueBall", Vector2.Zero));
        Assert.True(table.IsLineIntersectingCushions(new(100, 20), new(-200, 20), out Vector2 left));
        Assert.True(table.IsLineIntersectingCushions(new(-200, 20), new(200, 20), out Vector2 first));
        // The second line starts outside and crosses both the left and the right cushion; the
        // answer is x = -127, the crossing nearer to its start, and not 127.
        Assert.Equal((new(-127, 20), new(-127, 20)), (left, first));
        Assert.False(table.IsLineIntersectingCushions(Vector2.Zero, new(100, 20)));
    }

    [Fact]
    public void ATightTableHasNarrowerMouths()
    {
        Vector2[] tight = StandardTableShape.GetTablePoints(
            StandardTableShape.GetTightCornerPocket(), StandardTableShape.GetTightSidePocket(), new(-127, -63.5f, 254, 127));
        // The corner's mouth begins 7 from the corner on either side: 63.5 - 7 = 56.5 and -127 + 7
        // = -120. The side pocket's mouth reaches 5.8 to both sides of the middle.
        Assert.Equal([new(-127, 56.5f), new(-120, 63.5f), new(-5.8f, 63.5f), new(5.8f, 63.5f)], new[] { tight[0], tight[6], tight[7], tight[15] });
        // Only the ends of the mouth move; the five points between them are those of the standard
        // outline.
        Assert.Equal(StandardTableShape.Outline.Skip(1).Take(5), tight[1..6]);
    }

    /// <summary>
    /// Mass is a density of 1.667 times the volume of a sphere with the collider's radius, about
    /// 383 for 3.8.
    /// </summary>
    [Fact]
    public void ABallWeighsWhatItsSizeSays() => Assert.Equal(1.667 * 4 / 3 * Math.PI * Math.Pow(3.8, 3), MakeBall("SolidBall", Vector2.Zero).Mass, 0.001);

    [Fact]
    public void ALaterFadeTakesOver()
    {
        Ball ball = MakeBall("SolidBall", Vector2.Zero);
        SpriteRenderer picture = ball.SceneObject.AddComponent<SpriteRenderer>();
        ball.Fade(fadeOut: true, 1);
        run.Frames(30);
        Assert.Equal(0.5, picture.Color.A, 0.05);
        ball.Fade(fadeOut: false, 0.5f);
        // A whole second passes, so the first fade would have reached its end too. Were it still
        // running, it would pull the alpha down again.
        run.Frames(60);
        Assert.Equal(1, picture.Color.A);
    }

    /// <summary>
    /// The first ball given becomes the cue ball. Each ball gets its states before the table is
    /// handed the balls.
    /// </summary>
    private Table SetUp(params Ball[] balls)
    {
        foreach (Ball ball in balls) ball.Initialize(Library.Get<BallState>("BallInPlay"), Library.Get<BallState>("BallInPocket"));
        Table table = EngineObject.Instantiate(Templates.Get("Table")).GetComponent<Table>();
        table.Initialize(match, balls, balls[0], table.GetComponent<TableProperties>());
        return table;
    }

    private static Ball MakeBall(string template, Vector2 position) =>
        EngineObject.Instantiate(Templates.Get(template), new Vector3(position, 0), Quaternion.Identity).GetComponent<Ball>();

    /// <summary>
    /// Writes down what the table reports, in the order of the calls. The end of a shot has no time
    /// stamp, so TimeStamps holds contacts only and is shorter than Heard once a shot is over.
    /// </summary>
    private sealed class RecordingMatch : ITableMatch
    {
        public List<string> Heard { get; } = [];
        public List<long> TimeStamps { get; } = [];
        public float FullShotPower => 685;

        public void HandleBallPocketCollision(BallPocketCollision collision) => Hear("pocket", collision);
        public void HandleBallCollision(BallBallCollision collision) => Hear("balls", collision);
        public void HandleCushionCollision(BallLineCollision collision) => Hear("cushion", collision);
        public void HandleShotResults() => Heard.Add("end");

        private void Hear(string what, Collision collision)
        {
            Heard.Add(what);
            TimeStamps.Add(collision.TimeStamp);
        }
    }
}
