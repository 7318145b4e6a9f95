using System.Numerics;
using Engine.Content;
using Game.Cues;
using Game.Matches;
using Game.Physics;
using Game.Physics.Simulation;
using static Game.Tests.Matches.PlayedMatch;

namespace Game.Tests.Levels;

/// <param name="Degrees">Counter-clockwise from the long axis.</param>
/// <param name="Force">The share of the power bar.</param>
/// <param name="TopSpin">1 follows, -1 draws.</param>
internal readonly record struct Stroke(float Degrees, float Force, float TopSpin = 0)
{
    public Vector2 Direction => PlaneMath.PointInCircle(Degrees * PlaneMath.DegreesToRadians, 1);

    public Stroke Turned(float degrees) => this with { Degrees = Degrees + degrees };
}

/// <param name="Pots">Balls that fell and count, by a way that a person can foresee.</param>
/// <param name="LosesCueBall">Whether that fell too.</param>
/// <param name="NextEase">From 0 when no plain shot is left, to 1 when the next one can hardly be missed.</param>
internal readonly record struct Outcome(int Pots, bool LosesCueBall, float NextEase);

/// <summary>The table of the running match as it stands, in a player's head: shots can be tried on it without consequences.</summary>
internal sealed class ImaginedTable : ISimulationListener
{
    // Slow balls are moved in longer steps than the real ones. That is three times as quick, and less wrong than any hand.
    private const float LongestSlice = 0.05f, WayInASlice = 1.5f;
    // How far beside the middle of a pocket a ball still drops.
    private const float Leeway = 4;
    private const int MostBouncesForeseen = 2;
    // A ball that leaves a cushion at a flatter angle than this only brushed it, or follows its bend.
    private const float SineOfABounce = 0.3f;

    private readonly Ball[] balls = [.. Shared.CurrentBalls.Values.Where(static ball => ball.IsInPlay())];
    private readonly IReadOnlyList<Pocket> pockets = Shared.CurrentTable.Value.TableProperties.GetPockets();
    private readonly Pocket onlyPocket = GameplayService.Instance.TargetPocket.SelectedPocket?.PocketRepresentation;
    private readonly BallBody[] bodies;
    private readonly BallBody cueBall;
    // The balls that count now or later, with their place in the order.
    private readonly Dictionary<BallBody, int> order = [];
    // For each ball, the cushions that it or the ball that drove it came off.
    private readonly int[] bounces;
    private readonly TableSimulation simulation;
    private readonly AimSearch aim;
    private int pots;

    public ImaginedTable()
    {
        bodies = [.. balls.Select(static ball => new BallBody { Radius = ball.Radius })];
        bounces = new int[bodies.Length];
        cueBall = bodies[Array.IndexOf(balls, Shared.CueBall.Value)];
        foreach ((Ball ball, BallBody body) in balls.Zip(bodies))
            if (Shared.CurrentTargetBalls.Contains(ball) || ball.GetComponent<BallSequencer>().UseBallSequence)
                order[body] = ball.GetComponent<BallSequencer>().Sequence;

        TableProperties table = Shared.CurrentTable.Value.TableProperties;
        MotionFactors factors = Library.Get<PhysicsSettings>("PhysicsSettings").GetMotionFactors(Library.Get<BallSettings>("BallSettings"));
        simulation = new TableSimulation(bodies, pockets, table.Container, factors, this);
        aim = new AimSearch(bodies, pockets, table.Container);
    }

    /// <summary>The directions that send a target straight to a pocket.</summary>
    public float[] FindPlainShots()
    {
        PutBack();
        return [.. PlainShots(onlyPocket is null ? pockets : [onlyPocket]).Select(static shot => shot.Degrees)];
    }

    /// <summary>Directions that meet each ball in sight, from thin on one side to thin on the other.</summary>
    public float[] FindHits(int toEachSide)
    {
        PutBack();
        return [..
            from ball in bodies
            where ball != cueBall
            from step in Enumerable.Range(-toEachSide, 2 * toEachSide + 1)
            let line = ball.Position - cueBall.Position
            let way = line + PlaneMath.Normalize(new(-line.Y, line.X)) * 2 * ball.Radius * step / (toEachSide + 1)
            where aim.Find(cueBall, way).Target == ball
            select DegreesOf(way)];
    }

    public Outcome Try(Stroke stroke)
    {
        PutBack();
        CueData cue = Shared.CurrentCueData.Value;
        Vector2 spin = new(0, stroke.TopSpin * cue.CalculatedSpin);
        CueStrike.Apply(cueBall, stroke.Force * cue.CalculatedPower, cue.CalculatedPower, stroke.Degrees * PlaneMath.DegreesToRadians, spin);
        for (float speed = Fastest(); speed > 0; speed = Fastest())
        {
            simulation.Process(Math.Clamp(WayInASlice / speed, Table.LogicalFrameTime, LongestSlice));
            if (pots == 0 && !CanStillBeForeseen()) return default;
        }
        if (cueBall.Phase != BallPhase.InPlay) return new(pots, true, 0);
        float leeway = order.Keys.Any(IsTarget) ? PlainShots(pockets).Select(static shot => shot.Leeway).DefaultIfEmpty().Max() : 1;
        return new(pots, false, MathF.Min(1, leeway));
    }

    void ISimulationListener.OnCaptured(BallBody ball)
    {
        if (IsDue(ball) && BouncesOf(ball) <= MostBouncesForeseen && (onlyPocket is null || onlyPocket.Equals(ball.Pocket))) pots++;
    }

    void ISimulationListener.OnLeftTable(BallBody ball) { }

    void ISimulationListener.OnContact(in Contact contact)
    {
        BallBody ball = contact.Ball;
        if (contact.Kind == ContactKind.Ball) BouncesOf(ball) = BouncesOf(contact.Other) = Math.Max(BouncesOf(ball), BouncesOf(contact.Other));
        else if (!pockets.Any(pocket => pocket.IsPointInCushionArea(ball.Position)))
        {
            Vector2 along = contact.Kind == ContactKind.Segment ? PlaneMath.Normalize(contact.PointB - contact.PointA) : default;
            if (along == default || MathF.Abs(Vector2.Cross(along, PlaneMath.Normalize(ball.Velocity))) > SineOfABounce) BouncesOf(ball)++;
        }
    }

    private ref int BouncesOf(BallBody ball) => ref bounces[Array.IndexOf(bodies, ball)];

    private void PutBack()
    {
        pots = 0;
        Array.Clear(bounces);
        for (int i = 0; i < bodies.Length; i++)
        {
            bodies[i].Stop();
            (bodies[i].Position, bodies[i].Phase) = (balls[i].Position, BallPhase.InPlay);
        }
    }

    /// <summary>About the speed of the fastest ball, or what its spin will make of it.</summary>
    private float Fastest()
    {
        float fastest = 0;
        foreach (BallBody ball in bodies)
            if (ball.Phase == BallPhase.InPlay) fastest = MathF.Max(fastest, ball.Velocity.LengthSquared() + ball.Spin.AsVector2().LengthSquared());
        return MathF.Sqrt(fastest);
    }

    private bool CanStillBeForeseen()
    {
        for (int i = 0; i < bodies.Length; i++)
            if (bounces[i] <= MostBouncesForeseen && bodies[i] is { Phase: BallPhase.InPlay, IsMoving: true }) return true;
        return Fastest() == 0;
    }

    private bool IsDue(BallBody ball) =>
        order.TryGetValue(ball, out int place) && !order.Any(other => other.Value < place && other.Key.Phase == BallPhase.InPlay);
    private bool IsTarget(BallBody ball) => ball.Phase == BallPhase.InPlay && IsDue(ball);

    /// <summary>Each with the degrees by which it may be missed.</summary>
    private IEnumerable<(float Degrees, float Leeway)> PlainShots(IReadOnlyList<Pocket> open)
    {
        foreach (BallBody target in bodies.Where(IsTarget))
            foreach (Pocket pocket in open)
            {
                Vector2 toPocket = pocket.AimPosition - target.Position, onwards = PlaneMath.Normalize(toPocket);
                Vector2 way = target.Position - onwards * 2 * target.Radius - cueBall.Position;
                float fullness = Vector2.Dot(PlaneMath.Normalize(way), onwards);
                if (fullness < 0.2f || aim.Find(cueBall, way).Target != target || aim.Find(target, onwards).Distance < toPocket.Length() - Leeway) continue;
                yield return (DegreesOf(way), float.RadiansToDegrees(Leeway / toPocket.Length() * 2 * target.Radius * fullness / way.Length()));
            }
    }

    private static float DegreesOf(Vector2 way) => float.RadiansToDegrees(MathF.Atan2(way.Y, way.X));
}
