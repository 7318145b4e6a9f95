using System.Numerics;
using Game.Physics.Cushions;

namespace Game.Physics.Simulation;

/// <summary>
/// Knows which balls could soon meet each other, a cushion or a pocket, so that a search can leave out all the rest. What
/// it knows holds until some ball has strayed too far from where it was; then it looks around anew.
/// </summary>
public sealed class Neighbourhood(BallBody[] balls, CushionLinesContainer cushions, PocketForces pockets)
{
    private const float SearchesAhead = 16;
    private const float SmallestRange = 1;
    private const float Slack = 0.01f;

    private readonly Vector2[] origins = new Vector2[balls.Length];
    private readonly bool[] inTheOpen = new bool[balls.Length];
    private readonly int[] neighbours = new int[balls.Length * balls.Length];
    private readonly int[] counts = new int[balls.Length];
    private float range = -1;

    /// <summary>Makes sure that the answers hold for a search over the given time.</summary>
    public void Cover(float time)
    {
        float fastest = 0;
        bool holds = range > 0;
        for (int i = 0; i < balls.Length; i++)
        {
            BallBody ball = balls[i];
            float strayedX = ball.Position.X - origins[i].X, strayedY = ball.Position.Y - origins[i].Y;
            float speedSquared = ball.Velocity.X * ball.Velocity.X + ball.Velocity.Y * ball.Velocity.Y;
            fastest = MathF.Max(fastest, speedSquared);
            // Twice the sum of two squares is at least the square of the sum: how far the ball can be by the end.
            holds &= 2 * (strayedX * strayedX + strayedY * strayedY + speedSquared * time * time) <= range * range;
        }
        if (!holds) LookAround(MathF.Max(SmallestRange, SearchesAhead * MathF.Sqrt(fastest) * time));
    }

    /// <summary>The balls later in the list that this one could meet.</summary>
    public ReadOnlySpan<int> LaterNeighbours(int ball) => neighbours.AsSpan(ball * balls.Length, counts[ball]);

    /// <summary>Whether neither a cushion nor a pocket is in reach of the ball.</summary>
    public bool IsInTheOpen(int ball) => inTheOpen[ball];

    private void LookAround(float newRange)
    {
        range = newRange;
        for (int i = 0; i < balls.Length; i++)
        {
            Vector2 position = origins[i] = balls[i].Position;
            inTheOpen[i] = cushions.IsOpenAround(position, range + Slack) && !pockets.IsAnyWithin(position, range + Slack);
            int count = 0;
            for (int j = i + 1; j < balls.Length; j++)
            {
                float reach = balls[i].Radius + balls[j].Radius + 2 * range + Slack;
                if (PlaneMath.LengthSquared(balls[j].Position - position) < reach * reach) neighbours[i * balls.Length + count++] = j;
            }
            counts[i] = count;
        }
    }
}
