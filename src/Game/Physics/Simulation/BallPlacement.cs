/*
 * Puts balls on the table and tests spots against cushions, other balls and pockets. Respot places
 * a ball: under the two best-fit rules it first asks FindClosestFit, which gathers candidate spots
 * and keeps the nearest one that IsLegalSpot accepts. Unless collisions are accepted, it then
 * deals with the balls touched, calling itself for each further move. Cushion tests hand small
 * visitor structs to the container by reference, so that what they count comes back. The candidate
 * list is shared state, refilled by each search that needs it.
 */
using System.Numerics;
using Game.Physics.Cushions;

namespace Game.Physics.Simulation;

/// <summary>Finds room for balls that are put on the table by hand: inside the cushions, clear of balls and pockets.</summary>
public sealed class BallPlacement(IReadOnlyList<BallBody> balls, IReadOnlyList<Pocket> pockets, CushionLinesContainer cushions)
{
    private const int PointsAround = 20;
    private const float Clearance = 1e-4f;
    /// <summary>
    /// Smaller than the other clearance, so that balls pushed along a row lie almost against each
    /// other.
    /// </summary>
    private const float RowClearance = 1e-5f;

    /// <summary>
    /// A copy of the list but not of the bodies: later moves of a ball are seen here, a ball added
    /// to the caller's list is not.
    /// </summary>
    private readonly BallBody[] balls = [.. balls];
    private readonly Pocket[] pockets = [.. pockets];
    private readonly List<Vector2> candidates = [];

    /// <summary>Called for each ball that was put somewhere.</summary>
    public event Action<BallBody> Placed;

    /// <summary>Puts a ball at a spot, or near it, as the rule says.</summary>
    public void Respot(BallBody ball, Vector2 position, RespotRule rule)
    {
        bool considersBorder = rule == RespotRule.FindBestFitConsiderBorder;
        bool seeksRoom = considersBorder || rule == RespotRule.FindBestFit;
        if (seeksRoom) position = FindClosestFit(ball, position, considersBorder);
        ball.Stop();
        ball.Position = position;
        // Only balls in play count as obstacles, so a captured ball needs this phase back before
        // others make room for it.
        ball.Phase = BallPhase.InPlay;
        ball.Pocket = null;
        // Raised before collisions are dealt with, so one call can report the same ball several
        // times, once for each move.
        Placed?.Invoke(ball);
        if (rule == RespotRule.AcceptCollision) return;

        // The touching test reads the ball's current position: once a nested call has moved it,
        // the remaining balls are judged against its new place.
        foreach (BallBody other in balls)
        {
            if (other == ball || other.Phase != BallPhase.InPlay || !AreTouching(ball, other)) continue;
            // The nested call accepts collisions and so returns before this loop, which keeps the
            // retry from recursing further.
            if (seeksRoom) Respot(ball, FindClosestFit(ball, position, considersBorder), RespotRule.AcceptCollision);
            else if (rule == RespotRule.RespotCollidingBall) Respot(other, Vector2.Zero, RespotRule.MoveRight);
            else SlidePast(ball, other, position, rule);
        }
    }

    /// <summary>The legal spot closest to a position, or where the ball lies when there is none.</summary>
    public Vector2 FindClosestFit(BallBody ball, Vector2 position, bool considerBorder)
    {
        if (IsLegalSpot(ball, position)) return position;

        CollectCandidates(ball, position, considerBorder && !IsBallInBounds(position, ball.Radius));
        Vector2 best = ball.Position;
        float bestDistance = float.MaxValue;
        foreach (Vector2 candidate in candidates)
        {
            float distance = PlaneMath.LengthSquared(position - candidate);
            // The cheap distance test spares hopeless spots the legality check. Of equally near
            // spots the one added first stays.
            if (distance >= bestDistance || !IsLegalSpot(ball, candidate)) continue;
            (best, bestDistance) = (candidate, distance);
        }
        return best;
    }

    public bool IsLegalSpot(BallBody ball, Vector2 point)
    {
        if (!IsBallInBounds(point, ball.Radius)) return false;
        foreach (BallBody other in balls)
        {
            if (other == ball || other.Phase != BallPhase.InPlay) continue;
            if (PlaneMath.AreCirclesOverlapping(point, other.Position, ball.Radius, other.Radius)) return false;
        }
        foreach (Pocket pocket in pockets)
        {
            if (PlaneMath.AreCirclesOverlapping(point, pocket.Position, ball.Radius, pocket.Radius)) return false;
        }
        return true;
    }

    /// <summary>Whether a ball fits between the cushions there.</summary>
    public bool IsBallInBounds(Vector2 point, float radius)
    {
        // The ray runs level to beyond the rightmost cushion. From inside a plain rectangle it
        // crosses one side, from the left of it two and from the right none, so an odd count means
        // inside.
        RayVisitor visitor = new() { Start = point, End = new Vector2(cushions.Bounds.Right + 1, point.Y), RadiusSquared = radius * radius };
        cushions.VisitItemsInLine(visitor.Start, visitor.End, ref visitor);
        return visitor.Crossings % 2 == 1 && !visitor.IsTooClose;
    }

    public bool IsOverlappingAnyPocket(BallBody ball, Vector2 position)
    {
        if (ball.Phase != BallPhase.InPlay) return false;
        foreach (Pocket pocket in pockets)
        {
            float reach = pocket.Radius + ball.Radius;
            // Comparing squares saves the root. Exact touching counts as overlap here, but not in
            // IsLegalSpot.
            if (PlaneMath.LengthSquared(pocket.Position - position) <= reach * reach) return true;
        }
        return false;
    }

    /// <summary>Adds every point where a line meets a cushion, and answers whether there is one.</summary>
    public bool IsLineIntersectingCushionsAll(Vector2 start, Vector2 end, List<Vector2> points)
    {
        // Points are only appended, so the list must come in empty for the answer to speak of this
        // line alone.
        CrossingVisitor visitor = new() { Start = start, End = end, Points = points };
        cushions.VisitItemsInLine(start, end, ref visitor);
        return points.Count > 0;
    }

    private static bool AreTouching(BallBody ball, BallBody other)
    {
        float reach = ball.Radius + other.Radius;
        return PlaneMath.LengthSquared(ball.Position - other.Position) <= reach * reach;
    }

    private void SlidePast(BallBody ball, BallBody other, Vector2 position, RespotRule rule)
    {
        float reach = ball.Radius + other.Radius, height = other.Position.Y - position.Y;
        // The sideways distance at which the two just touch, by Pythagoras: with a reach of 2 and
        // a height of 1.2 it is 1.6. The maximum keeps rounding from giving the root a negative
        // number.
        float step = MathF.Sqrt(MathF.Max(0, reach * reach - height * height)) + RowClearance;
        float right = other.Position.X + step, left = other.Position.X - step;
        bool goesRight = rule == RespotRule.MoveRight && IsBallInBounds(new Vector2(right + ball.Radius, 0), ball.Radius);
        float next = goesRight ? right : left;
        // Rounding can leave the two touching where they should be just apart: that is as far as the ball can go.
        if (next == ball.Position.X) return;
        // Once the ball has turned left the rule passed on is MoveLeft, so it cannot swing back
        // and forth between two neighbours.
        Respot(ball, new Vector2(next, position.Y), goesRight ? RespotRule.MoveRight : RespotRule.MoveLeft);
    }

    private void CollectCandidates(BallBody ball, Vector2 position, bool isOutside)
    {
        float radius = ball.Radius;
        // For a target beyond a cushion the search starts from where the ball lies, which keeps it
        // on the near side.
        Vector2 center = isOutside ? ball.Position : position;
        candidates.Clear();
        candidates.Add(center);
        if (isOutside) AddBorderPoints(position, ball.Position, radius);
        AddPointsAround(center, radius, radius);
        foreach (BallBody other in balls)
        {
            // The ball itself is not left out: while in play, it adds spots around its present
            // place too.
            if (other.Phase == BallPhase.InPlay) AddPointsAround(other.Position, radius + other.Radius, radius);
        }
        foreach (Pocket pocket in pockets)
        {
            // Pockets further off are skipped: with a radius of 0.5, those 2 or more from the
            // centre.
            if (PlaneMath.Length(pocket.Position - center) < 4 * pocket.Radius) AddPointsAround(pocket.Position, radius + pocket.Radius, radius);
        }
    }

    private void AddPointsAround(Vector2 center, float distance, float radius)
    {
        for (int i = 0; i < PointsAround; i++)
        {
            // Twenty points lie 18 degrees apart. The clearance keeps rounding from turning a spot
            // that just touches into an overlap.
            Vector2 point = center + PlaneMath.PointInCircle(i * 360f / PointsAround * PlaneMath.DegreesToRadians, distance + Clearance);
            if (IsBallInBounds(point, radius)) candidates.Add(point);
        }
    }

    /// <summary>Adds the spots beside the end of a line that lie along the cushions it crosses.</summary>
    private void AddBorderPoints(Vector2 start, Vector2 end, float radius)
    {
        BorderVisitor visitor = new() { Start = start, End = end, Radius = radius, Points = candidates };
        cushions.VisitItemsInLine(start, end, ref visitor);
    }

    private struct RayVisitor : ICushionVisitor
    {
        public Vector2 Start, End;
        public float RadiusSquared;
        public int Crossings;
        public bool IsTooClose;

        public void VisitSegment(in CushionSegment segment)
        {
            // A corner at the very height of the ray counts as lying below it: then the two segments that share it cross once, or not at all.
            bool startsAbove = segment.Start.Y > Start.Y, endsAbove = segment.End.Y > Start.Y;
            // The cross product tells whether the crossing lies to the right of the start. For a
            // start at (0, 1) and a segment from (2, 0) to (2, 2) it is 4, which agrees with the
            // end lying above, so it counts; from (3, 1) it is -2 and does not.
            if (startsAbove != endsAbove && PlaneMath.CalculateCrossProduct(segment.Line, Start - segment.Start) > 0 == endsAbove) Crossings++;
            IsTooClose |= PlaneMath.DistancePointToLineSquared(segment.Start, segment.End, Start, out _) < RadiusSquared;
        }

        /// <summary>
        /// Nothing to do for end points, as the distance to a segment already reaches to its
        /// nearest end.
        /// </summary>
        public readonly void VisitPoint(Vector2 point) { }
    }

    private struct CrossingVisitor : ICushionVisitor
    {
        public Vector2 Start, End;
        public List<Vector2> Points;

        public readonly void VisitSegment(in CushionSegment segment)
        {
            if (PlaneMath.AreLinesIntersecting(Start, End, segment.Start, segment.End, out Vector2 point)) Points.Add(point);
        }

        public readonly void VisitPoint(Vector2 point) { }
    }

    private struct BorderVisitor : ICushionVisitor
    {
        public Vector2 Start, End;
        public float Radius;
        public List<Vector2> Points;

        public readonly void VisitSegment(in CushionSegment segment)
        {
            if (!PlaneMath.AreLinesIntersecting(Start, End, segment.Start, segment.End, out Vector2 point)) return;
            // For a level cushion, a radius of 1 and a line ending at (3, 2), the spots are (4, 2)
            // and (2, 2). They are added untested; FindClosestFit checks them later.
            Vector2 along = PlaneMath.Normalize(segment.Start - point) * Radius;
            Points.Add(End + along);
            Points.Add(End - along);
        }

        public readonly void VisitPoint(Vector2 point) { }
    }
}
