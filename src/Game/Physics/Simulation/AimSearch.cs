using System.Numerics;
using Game.Physics.Cushions;

namespace Game.Physics.Simulation;

/// <summary>Foresees a shot up to its first contact, by the simulation's own rules and without touching a ball.</summary>
public sealed class AimSearch(IReadOnlyList<BallBody> balls, IReadOnlyList<Pocket> pockets, CushionLinesContainer cushions)
{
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
}
