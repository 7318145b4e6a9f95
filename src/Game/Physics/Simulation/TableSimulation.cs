using System.Numerics;
using Game.Physics.Cushions;

namespace Game.Physics.Simulation;

/// <summary>
/// Moves the balls of one table through time. The same shot from the same positions always takes the same course: the
/// order of the balls settles ties, and every sum is taken in single precision in a fixed order.
/// </summary>
public sealed class TableSimulation
{
    private const float Tolerance = 1e-6f;
    // Reached only by balls that are pressed together or onto a corner for good.
    private const int MostContactsInSlice = 1000;

    private readonly BallBody[] balls;
    private readonly MotionFactors factors;
    private readonly ISimulationListener listener;
    private readonly ContactSearch search;

    public TableSimulation(
        IReadOnlyList<BallBody> balls, IReadOnlyList<Pocket> pockets, CushionLinesContainer cushions, MotionFactors factors, ISimulationListener listener)
    {
        this.balls = [.. balls];
        this.factors = factors;
        this.listener = listener;
        PocketForces pocketForces = new(pockets, factors, listener);
        search = new ContactSearch(this.balls, new Neighbourhood(this.balls, cushions, pocketForces), pocketForces, new CushionSearch(cushions), listener);
    }

    /// <summary>The seconds simulated so far.</summary>
    public double Time { get; private set; }

    /// <summary>Lets a slice of time pass. Answers whether anything still moves, spins or sinks into a pocket.</summary>
    public bool Process(float slice)
    {
        bool moved = false;
        int contacts = 0;
        for (float remaining = slice; remaining > Tolerance;)
        {
            Contact contact = contacts++ < MostContactsInSlice ? search.FindFirst(remaining) : default;
            float time = contact.Kind == ContactKind.None ? remaining : contact.Time;
            moved |= Move(time);
            Time += time;
            if (contact.Kind != ContactKind.None) Resolve(in contact);
            remaining -= time;
        }
        return Wear(slice) || moved;
    }

    private bool Move(float time)
    {
        bool moved = false;
        foreach (BallBody ball in balls)
        {
            if (ball.Phase == BallPhase.Off || ball.Phase == BallPhase.InPlay && !ball.IsMoving) continue;
            Motion.Move(ball, time);
            moved = true;
        }
        return moved;
    }

    private void Resolve(in Contact contact)
    {
        switch (contact.Kind)
        {
            case ContactKind.Ball:
                Impact.BetweenBalls(contact.Ball, contact.Other);
                break;
            case ContactKind.Segment:
                Impact.WithCushion(contact.Ball, -PlaneMath.CalculateAngle(contact.PointB - contact.PointA), in factors);
                break;
            case ContactKind.Point:
                Vector2 towards = contact.PointA - contact.Ball.Position;
                Impact.WithCushion(contact.Ball, -PlaneMath.CalculateAngle(new Vector2(towards.Y, -towards.X)), in factors);
                break;
        }
        listener.OnContact(in contact);
    }

    /// <summary>Turns the balls and applies the friction of the cloth, once for the whole slice.</summary>
    private bool Wear(float slice)
    {
        bool spun = false;
        foreach (BallBody ball in balls)
        {
            if (ball.Phase == BallPhase.Off || !ball.IsMoving) continue;
            if (ball.Spin != Vector3.Zero)
            {
                Motion.Rotate(ball, slice);
                spun = true;
            }
            Motion.ApplyFriction(ball, slice, in factors);
        }
        return spun;
    }
}
