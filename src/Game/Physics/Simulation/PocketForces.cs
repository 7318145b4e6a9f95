using System.Numerics;

namespace Game.Physics.Simulation;

/// <summary>Draws balls into the pockets, captures them, and leads the captured ones off the table.</summary>
public sealed class PocketForces(IReadOnlyList<Pocket> pockets, MotionFactors factors, ISimulationListener listener)
{
    private readonly Pocket[] pockets = [.. pockets];

    /// <summary>Bends the path of a ball in play and captures it when its centre has come close enough.</summary>
    public void Pull(BallBody ball, float time)
    {
        Vector2 start = ball.Position;
        foreach (Pocket pocket in pockets)
        {
            float offsetX = pocket.Position.X - start.X, offsetY = pocket.Position.Y - start.Y;
            float distanceSquared = offsetX * offsetX + offsetY * offsetY;
            if (distanceSquared >= pocket.RadiusSQ) continue;

            float pull = factors.PocketPull;
            ball.Velocity = new Vector2(ball.Velocity.X + offsetX * pull * time, ball.Velocity.Y + offsetY * pull * time);
            if (distanceSquared >= ball.Radius * ball.Radius) continue;

            ball.Phase = BallPhase.InPocket;
            ball.Pocket = pocket;
            listener.OnCaptured(ball);
            return;
        }
    }

    /// <summary>Draws a captured ball away from its pocket.</summary>
    public void LeadAway(BallBody ball, float time)
    {
        Vector2 way = ball.Pocket.AcceleratePosition - ball.Position;
        float pull = factors.CapturedPull;
        ball.Velocity = new Vector2(ball.Velocity.X + way.X * pull * time, ball.Velocity.Y + way.Y * pull * time);
    }

    /// <summary>Whether a captured ball has got clear of its pocket.</summary>
    public static bool HasLeft(BallBody ball)
    {
        float reach = ball.Pocket.Radius + ball.Pocket.Radius;
        return PlaneMath.LengthSquared(ball.Pocket.Position - ball.Position) > reach * reach;
    }

    public bool IsAnyWithin(Vector2 point, float distance)
    {
        foreach (Pocket pocket in pockets)
        {
            float reach = pocket.Radius + distance;
            if (PlaneMath.LengthSquared(pocket.Position - point) < reach * reach) return true;
        }
        return false;
    }
}
