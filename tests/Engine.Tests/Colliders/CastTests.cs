/*
 * Checks where a circle or ray that moves through the world first touches a collider, and which
 * colliders count. A table of cases casts to the right at one solid at a time and compares
 * distance, normal and point. A second test sets up four balls and looks at order, layers, the
 * room for hits, and colliders that were disabled, moved or destroyed.
 */
using System.Numerics;
using Engine.Colliders;
using Engine.Objects;
using Xunit;

namespace Engine.Tests.Colliders;

public sealed class CastTests : IDisposable
{
    private readonly TestRun game = new();

    public void Dispose() => game.Dispose();

    /// <summary>
    /// In the world the circle reaches 2 to the left, the box covers -2 to 2 by -1 to 1, and the
    /// edge runs (0,0), (2,2), (0,2). A circle of radius 0.5 at height 1.3 passes the box corner
    /// 0.3 higher, so it touches 0.4 before it: distance 2.6, normal (-0.8, 0.6). A cast that
    /// starts in touch gives distance 0 and a normal against its direction.
    /// </summary>
    public static TheoryData<string, float, float, float, float, float, float> Ways => new()
    {
        // shape, start x and y, radius, then expected distance (or -1), normal x and y, each cast going right
        { "circle", -5, 0, 0, 3, -1, 0 },
        { "circle", -5, 0, 1, 2, -1, 0 },
        { "circle", -5, 2.5f, 0, -1, 0, 0 },
        { "circle", 0.5f, 0, 0, 0, -1, 0 },
        { "circle", 5, 0, 1, -1, 0, 0 },
        { "box", -5, 0.5f, 0, 3, -1, 0 },
        { "box", -5, 0.5f, 0.5f, 2.5f, -1, 0 },
        { "box", -5, 1.3f, 0.5f, 2.6f, -0.8f, 0.6f },
        { "box", 0, 0, 0.1f, 0, -1, 0 },
        { "edge", -5, 1, 0, 6, -0.7071f, 0.7071f },
        { "edge", -5, 1, 0.7071f, 5, -0.7071f, 0.7071f },
        { "edge", -5, -0.5f, 1, 4.1340f, -0.8660f, -0.5f },
        { "edge", 0, 0.5f, 1, 0, -1, 0 },
    };

    [Theory]
    [MemberData(nameof(Ways))]
    public void AMovingCircleStopsWhereItTouches(string shape, float x, float y, float radius, float distance, float normalX, float normalY)
    {
        SceneObject solid = new("Solid");
        switch (shape)
        {
            case "circle":
                solid.AddComponent<CircleCollider>().Radius = 1;
                solid.Transform.LocalScale = new(2, 1, 1);
                break;
            case "box":
                solid.AddComponent<BoxCollider>().Size = new(2, 4);
                solid.Transform.LocalAngle = 90;
                break;
            default:
                solid.AddComponent<EdgeCollider>().Points = [new(0, 0), new(2, -2), new(2, 0)];
                solid.Transform.LocalAngle = 90;
                break;
        }
        // The direction has length 3, yet the expected distances are in world units, so its length
        // must not matter.
        bool isHit = Cast.Circle(new(x, y), radius, new(3, 0), out CastHit hit, 50);
        Assert.Equal(distance >= 0, isHit);
        if (!isHit) return;
        Assert.Equal(distance, hit.Distance, 3);
        Assert.True(Vector2.Distance(new(normalX, normalY), hit.Normal) < 0.001f, $"normal {hit.Normal}");
        // At the stop the touched point lies one radius from the centre. A cast that starts in
        // touch has no such point to compare.
        if (distance > 0) Assert.Equal(radius, Vector2.Distance(new(x + distance, y), hit.Point), 3);
    }

    [Fact]
    public void OnlyActiveCollidersOfTheAskedLayersCountNearestFirst()
    {
        // Made out of order, so that the order of the hits can't come from the order of creation.
        CircleCollider[] balls = [.. new[] { 6, 2, 8, 4 }.Select(static x =>
        {
            CircleCollider ball = new SceneObject("Ball " + x) { Layer = x == 4 ? 3 : 1 }.AddComponent<CircleCollider>();
            ball.Transform.Position = new(x, 0, 0);
            return ball;
        })];
        Assert.Equal(["Ball 2", "Ball 4", "Ball 6", "Ball 8"], Names(Cast.AllLayers, 9));
        // With room for two hits the nearest two must be kept, although Ball 6 was made first.
        Assert.Equal(["Ball 2", "Ball 4"], Names(Cast.AllLayers, 2));
        Assert.Equal(["Ball 2", "Ball 6", "Ball 8"], Names(1 << 1, 9));

        // Index 1 is Ball 2, 0 is Ball 6, 3 is Ball 4 and 2 is Ball 8, so only the moved Ball 4 is
        // left to hit, its surface half a unit before 20.
        balls[1].Enabled = false;
        balls[0].SceneObject.SetActive(false);
        balls[3].Transform.Position = new(20, 0, 0);
        EngineObject.DestroyNow(balls[2].SceneObject);
        Assert.True(Cast.Ray(Vector2.Zero, Vector2.UnitX, out CastHit hit));
        Assert.Equal(("Ball 4", 3, 19.5f, new Vector2(19.5f, 0)), (hit.Name, hit.Layer, hit.Distance, hit.Point));
        Assert.False(Cast.Ray(Vector2.Zero, Vector2.UnitX, out _, 19));

        static IEnumerable<string> Names(int layers, int room)
        {
            CastHit[] hits = new CastHit[room];
            int count = Cast.Circle(Vector2.Zero, 0.1f, Vector2.UnitX, hits, layers: layers);
            return hits.Take(count).Select(static hit => hit.Name);
        }
    }
}
