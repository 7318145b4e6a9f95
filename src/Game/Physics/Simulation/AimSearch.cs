using System.Numerics;
using Game.Physics.Cushions;

namespace Game.Physics.Simulation;

/// <summary>Foresees a shot up to its first contact, and how far balls get from there, by the simulation's own rules and without touching a ball.</summary>
public sealed class AimSearch(IReadOnlyList<BallBody> balls, IReadOnlyList<Pocket> pockets, CushionLinesContainer cushions)
{
    // How much of a ball's radius must get past a cushion. A ball sent along one may brush it, and goes on.
    private const float RadiusToGetPast = 0.9f;

    private readonly BallBody[] balls = [.. balls];
    private readonly Pocket[] pockets = [.. pockets];
    private readonly CushionSearch cushionSearch = new(cushions);
    // Stand-ins for the cue ball and the ball it meets.
    private readonly BallBody guide = new() { Phase = BallPhase.InPlay }, target = new();

    public AimPrediction Find(BallBody cueBall, Vector2 direction)
    {
        // A ball inside a pocket would be drawn away at once, whatever the aim.
        foreach (Pocket pocket in pockets)
        {
            if (PlaneMath.LengthSquared(pocket.Position - cueBall.Position) < pocket.RadiusSQ) return default;
        }

        (guide.Position, guide.Velocity, guide.Radius) = (cueBall.Position, PlaneMath.Normalize(direction), cueBall.Radius);
        Contact contact = default;
        float limit = float.MaxValue;
        foreach (BallBody ball in balls)
        {
            if (ball != cueBall) ContactSearch.FindEarlier(guide, ball, ref limit, ref contact);
        }
        cushionSearch.FindEarlier(guide, ref limit, ref contact);

        Vector2 position = guide.Position + guide.Velocity * contact.Time;
        AimPrediction prediction = new() { Kind = contact.Kind, Distance = contact.Time, Position = position };
        if (contact.Kind != ContactKind.Ball) return prediction;

        guide.Position = position;
        (target.Position, target.Velocity) = (contact.Other.Position, Vector2.Zero);
        Impact.BetweenBalls(guide, target);
        return prediction with { Target = contact.Other, CueBallDeparture = guide.Velocity, TargetDeparture = target.Velocity };
    }

    /// <summary>
    /// How far the front of a ball gets on a straight way before it meets a cushion, or a pocket draws the ball in. At least a ball's width,
    /// so that also one that lies there shows where it would go.
    /// </summary>
    public Vector2 FindWayEnd(Vector2 start, Vector2 way, float radius)
    {
        float length = PlaneMath.Length(way), limit = length, width = 2 * radius;
        radius *= RadiusToGetPast;
        (guide.Position, guide.Velocity, guide.Radius) = (start, PlaneMath.Normalize(way), radius);
        Contact contact = default;
        cushionSearch.FindEarlier(guide, ref limit, ref contact);
        foreach (Pocket pocket in pockets)
        {
            guide.Radius = pocket.Radius;
            limit = MathF.Min(limit, ContactTime.WithPoint(guide, pocket.Position, limit));
        }
        return start + guide.Velocity * MathF.Min(MathF.Max(limit + radius, width), length);
    }
}
