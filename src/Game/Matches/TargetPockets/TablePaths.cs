using System.Numerics;
using Engine.Colliders;
using Game.Physics;

namespace Game.Matches.TargetPockets;

/// <summary>Measures ways on the table as they are now: angles, and what a ball would meet.</summary>
public sealed class TablePaths(int layers, int cushionLayers)
{
    private const float NearestDistanceToCueBall = 10;
    // Every way is looked at a little beyond its end, since what stands there must be met.
    private const float Overrun = 10;
    private const float Gap = 0.1f;

    private readonly CastHit[] obstacles = new CastHit[64];

    public int Layers => layers;
    public int CushionLayers => cushionLayers;
    public float BallRadius => CueBall.Radius;
    public Ball CueBall => MatchVariables.Instance.CueBall.Value;
    public VisualPocket[] Pockets => MatchVariables.Instance.CurrentPockets.Values;
    /// <summary>Those still on the table: a pocket can be asked for while the last one drops.</summary>
    public Ball[] TargetBalls => Array.FindAll(MatchVariables.Instance.CurrentTargetBalls.Values, static ball => ball.IsInPlay());

    public bool IsCushion(in CastHit hit) => (cushionLayers >> hit.Layer & 1) != 0;

    /// <summary>Whether a ball can be one to choose a pocket for.</summary>
    public bool CanUse(Ball ball) =>
        ball.IsObjectBall && ball.IsInPlay() && Vector2.Distance(ball.Position, CueBall.Position) >= NearestDistanceToCueBall;

    public bool HasFreePathToCueBall(Ball ball) => Meets(ball.Position, CueBall.Position, CueBall.SceneObject);

    public bool HasFreePathToPocket(Ball ball, VisualPocket pocket) => Meets(ball.Position, pocket.PocketRepresentation.AimPosition, pocket.SceneObject);

    /// <summary>The pockets in a cone behind the ball, seen from the cue ball, whose way no cushion bars.</summary>
    /// <param name="angle">The full opening of the cone, in degrees.</param>
    public VisualPocket[] FindPockets(Ball ball, float angle) => Array.FindAll(Pockets, pocket =>
        IsAhead(ball, pocket, angle) && !(MeetsAny(ball.Position, pocket.PocketRepresentation.AimPosition, out CastHit hit) && IsCushion(hit)));

    /// <summary>The same, but nothing at all may stand in the way.</summary>
    public VisualPocket[] FindFreePockets(Ball ball, float angle) =>
        Array.FindAll(Pockets, pocket => IsAhead(ball, pocket, angle) && HasFreePathToPocket(ball, pocket));

    /// <summary>How much a ball would touch on its way, and whether a cushion comes first.</summary>
    public int CountObstacles(Vector2 from, Vector2 to, out bool startsWithCushion)
    {
        Vector2 way = GetWay(from, to, out Vector2 start, out float length);
        int count = Cast.Circle(start, BallRadius, way, obstacles, length, layers);
        startsWithCushion = count > 0 && IsCushion(obstacles[0]);
        return count;
    }

    private bool IsAhead(Ball ball, VisualPocket pocket, float angle)
    {
        if (pocket == null || !pocket.SceneObject.IsActiveInHierarchy) return false;
        Vector2 before = ball.Position - CueBall.Position, after = pocket.PocketRepresentation.AimPosition - ball.Position;
        float turn = MathF.Abs(MathF.Atan2(Vector2.Cross(before, after), Vector2.Dot(before, after)));
        return float.RadiansToDegrees(turn) < angle / 2;
    }

    private bool Meets(Vector2 from, Vector2 to, SceneObject awaited) => MeetsAny(from, to, out CastHit hit) && hit.Collider.SceneObject == awaited;

    private bool MeetsAny(Vector2 from, Vector2 to, out CastHit hit)
    {
        Vector2 way = GetWay(from, to, out Vector2 start, out float length);
        return Cast.Circle(start, BallRadius, way, out hit, length, layers);
    }

    /// <summary>The way of a ball, from where it no longer touches the one that lies at its beginning.</summary>
    private Vector2 GetWay(Vector2 from, Vector2 to, out Vector2 start, out float length)
    {
        Vector2 gap = to - from, way = gap == Vector2.Zero ? gap : Vector2.Normalize(gap);
        start = from + way * 2 * (BallRadius + Gap);
        length = gap.Length() + Overrun;
        return way;
    }
}
