/*
 * Plays the table's rules slowly and plainly, as a yardstick for the real simulation. Process
 * splits a slice of time at each contact: FindFirst looks for the earliest one, the moving balls
 * advance to it, and Resolve changes the velocities before the search starts over. Friction
 * follows once per slice. The balls are changed in place, and callers repeat Process until it
 * returns false. The order of searches and forces matters, because the outcome is compared bit for
 * bit.
 */
using System.Numerics;
using Game.Physics;
using Game.Physics.Cushions;
using Game.Physics.Simulation;

namespace Game.Tests.Physics;

/// <summary>The rules of the table without any short cut: every search tests every ball against everything.</summary>
internal sealed class PlainSimulation(IReadOnlyList<BallBody> balls, IReadOnlyList<Pocket> pockets, CushionLinesContainer cushions, MotionFactors factors)
{
    private readonly PocketForces forces = new(pockets, factors, new SilentListener());

    public int Contacts { get; private set; }

    /// <summary>
    /// Returns whether anything moved or spun during the slice; false means the table has come to
    /// rest.
    /// </summary>
    public bool Process(float slice)
    {
        bool moved = false, spun = false;
        // A remainder of up to a millionth is dropped, so that rounding cannot add a further,
        // meaningless round.
        for (float remaining = slice; remaining > 1e-6f;)
        {
            Contact contact = FindFirst(remaining);
            float time = contact.Kind == ContactKind.None ? remaining : contact.Time;
            // A ball in a pocket is moved even when it has no speed, and so keeps the shot going
            // until it is off the table.
            foreach (BallBody ball in balls.Where(ball => ball.Phase == BallPhase.InPocket || ball.Phase == BallPhase.InPlay && ball.IsMoving))
            {
                Motion.Move(ball, time);
                moved = true;
            }
            Resolve(contact);
            remaining -= time;
        }
        foreach (BallBody ball in balls.Where(ball => ball.Phase != BallPhase.Off))
        {
            // Read before friction, so a ball whose spin ends in this very slice still asks for
            // one more call.
            spun |= ball.Spin != Vector3.Zero;
            Motion.ApplyFriction(ball, slice, factors);
        }
        return moved || spun;
    }

    /// <summary>
    /// Does more than search: it also lets the pockets act on the balls and takes off those that
    /// have left. Both therefore happen again after each contact within a slice.
    /// </summary>
    private Contact FindFirst(float limit)
    {
        Contact first = default;
        for (int i = 0; i < balls.Count; i++)
        {
            BallBody ball = balls[i];
            BallPhase phase = ball.Phase;
            if (phase == BallPhase.Off) continue;

            bool hasLeft = false;
            if (phase == BallPhase.InPlay)
            {
                // Starts after i, so that each pair is tested once.
                for (int j = i + 1; j < balls.Count; j++)
                {
                    if (balls[j].Phase != BallPhase.InPlay) continue;
                    Keep(ContactTime.WithBall(ball, balls[j], limit), new Contact { Kind = ContactKind.Ball, Ball = ball, Other = balls[j] });
                }
                // Gets the limit as shortened by the contacts found so far, so moving this call or
                // changing the order of the balls would change the result.
                forces.Pull(ball, limit);
            }
            else
            {
                // Asked before LeadAway acts on the ball, but carried out after the cushion
                // search, which still includes this ball.
                hasLeft = PocketForces.HasLeft(ball);
                forces.LeadAway(ball, limit);
            }
            foreach ((int start, int end) in cushions.Lines)
            {
                Vector2 a = cushions.Points[start], b = cushions.Points[end];
                Keep(ContactTime.WithSegment(ball, new CushionSegment(a, b), limit),
                    new Contact { Kind = ContactKind.Segment, Ball = ball, PointA = a, PointB = b });
                // The ends are tested apart from the line, as a ball can strike a corner without
                // touching the straight part.
                Keep(ContactTime.WithPoint(ball, a, limit), new Contact { Kind = ContactKind.Point, Ball = ball, PointA = a });
                Keep(ContactTime.WithPoint(ball, b, limit), new Contact { Kind = ContactKind.Point, Ball = ball, PointA = b });
            }
            if (!hasLeft) continue;
            ball.Phase = BallPhase.Off;
            ball.Stop();
        }
        return first;

        void Keep(float time, Contact contact)
        {
            // Narrows the limit to the earliest time so far. On a tie the first one found stays,
            // so a corner shared by two lines counts once.
            if (time >= limit) return;
            limit = time;
            first = contact with { Time = time };
        }
    }

    private void Resolve(Contact contact)
    {
        Vector2 line = contact.PointB - contact.PointA;
        if (contact.Kind == ContactKind.Point)
        {
            // At a corner the cushion's direction is taken at right angles to the line from ball
            // to corner. A corner straight above, at (0, 3.8), gives (3.8, 0), a level cushion.
            Vector2 towards = contact.PointA - contact.Ball.Position;
            line = new Vector2(towards.Y, -towards.X);
        }
        if (contact.Kind == ContactKind.Ball) Impact.BetweenBalls(contact.Ball, contact.Other);
        else if (contact.Kind != ContactKind.None) Impact.WithCushion(contact.Ball, -PlaneMath.CalculateAngle(line), factors);
        if (contact.Kind != ContactKind.None) Contacts++;
    }
}
