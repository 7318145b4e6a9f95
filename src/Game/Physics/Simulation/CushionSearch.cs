/*
 * Sweeps a moving ball along its straight way and keeps the earliest cushion hit within a time
 * limit. FindEarlier turns velocity and limit into a line, and the container passes segments and
 * points to Visitor, which times each through ContactTime. Limit and contact change together or
 * stay untouched, so searches can be chained.
 */
using System.Numerics;
using Game.Physics.Cushions;

namespace Game.Physics.Simulation;

/// <summary>Finds the first cushion on a ball's way.</summary>
public sealed class CushionSearch(CushionLinesContainer cushions)
{
    private readonly float reach = MathF.Sqrt(PlaneMath.LengthSquared(cushions.Bounds.Size));

    /// <summary>Replaces the contact and lowers the limit when a cushion is met earlier.</summary>
    public void FindEarlier(BallBody ball, ref float limit, ref Contact contact)
    {
        Vector2 velocity = ball.Velocity;
        if (velocity == Vector2.Zero) return;

        Vector2 way = velocity * limit;
        // Caps the line at the diagonal of the cushions' bounds; speed 100 over 0.005 gives a way
        // of 0.5, far too short to be cut.
        if (PlaneMath.LengthSquared(way) >= reach * reach) way = PlaneMath.Normalize(velocity) * reach;
        Visitor visitor = new() { Ball = ball, Limit = limit };
        // Visitor is a struct, so without ref its hits would be lost in a copy.
        cushions.VisitItemsInLine(ball.Position, ball.Position + way, ref visitor);
        if (visitor.Kind == ContactKind.None) return;

        limit = visitor.Limit;
        contact = new Contact
        {
            Kind = visitor.Kind,
            Time = limit,
            Force = PlaneMath.Length(velocity),
            Ball = ball,
            PointA = visitor.PointA,
            PointB = visitor.PointB
        };
    }

    private struct Visitor : ICushionVisitor
    {
        public BallBody Ball;
        public float Limit;
        public ContactKind Kind;
        public Vector2 PointA, PointB;

        public void VisitSegment(in CushionSegment segment)
        {
            float time = ContactTime.WithSegment(Ball, in segment, Limit);
            // On equal times the strict test keeps the item visited first.
            if (time < Limit) (Kind, Limit, PointA, PointB) = (ContactKind.Segment, time, segment.Start, segment.End);
        }

        public void VisitPoint(Vector2 point)
        {
            float time = ContactTime.WithPoint(Ball, point, Limit);
            if (time < Limit) (Kind, Limit, PointA, PointB) = (ContactKind.Point, time, point, point);
        }
    }
}
