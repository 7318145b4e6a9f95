namespace Game.Physics.Simulation;

/// <summary>
/// Finds the first contact of any ball. Of contacts at the same time the one of the earlier ball counts, and for one
/// ball another ball counts before a cushion.
/// </summary>
public sealed class ContactSearch(BallBody[] balls, Neighbourhood neighbourhood, PocketForces pockets, CushionSearch cushions, ISimulationListener listener)
{
    /// <summary>Searches the coming stretch of time. On the way the pockets pull at the balls near them.</summary>
    public Contact FindFirst(float limit)
    {
        Contact first = default;
        neighbourhood.Cover(limit);
        for (int i = 0; i < balls.Length; i++)
        {
            BallBody ball = balls[i];
            if (ball.Phase == BallPhase.InPlay)
            {
                foreach (int other in neighbourhood.LaterNeighbours(i)) FindEarlier(ball, balls[other], ref limit, ref first);
                if (neighbourhood.IsInTheOpen(i)) continue;
                pockets.Pull(ball, limit);
                cushions.FindEarlier(ball, ref limit, ref first);
            }
            else if (ball.Phase == BallPhase.InPocket)
            {
                bool hasLeft = PocketForces.HasLeft(ball);
                pockets.LeadAway(ball, limit);
                cushions.FindEarlier(ball, ref limit, ref first);
                if (hasLeft) TakeOff(ball);
            }
        }
        return first;
    }

    /// <summary>Replaces the contact and lowers the limit when the other ball is met earlier.</summary>
    public static void FindEarlier(BallBody ball, BallBody other, ref float limit, ref Contact contact)
    {
        if (other.Phase != BallPhase.InPlay) return;
        float time = ContactTime.WithBall(ball, other, limit);
        if (time >= limit) return;
        limit = time;
        contact = new Contact
        {
            Kind = ContactKind.Ball,
            Time = time,
            Force = PlaneMath.Length(ball.Velocity - other.Velocity),
            Ball = ball,
            Other = other
        };
    }

    private void TakeOff(BallBody ball)
    {
        ball.Phase = BallPhase.Off;
        ball.Stop();
        listener.OnLeftTable(ball);
    }
}
