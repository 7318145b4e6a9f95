/*
 * Compares every free pocket of every candidate that the cue ball can reach and keeps the shortest
 * way, so the order of the candidates only settles equal distances, where the earlier one stays.
 */
using System.Numerics;
using Game.Physics;

namespace Game.Matches.TargetPockets;

/// <summary>The shortest free way of a ball that can be hit, even at a thin cut.</summary>
public sealed class GetClosestPocketWithIncreasedAngleThreshold : TargetPocketResolverBase
{
    /// <summary>
    /// The full opening of the cone: the ball may turn off the cue ball's line by less than 67.5
    /// degrees.
    /// </summary>
    private const float WideAngle = 135;

    public override bool TryToGetTargetPocket(TablePaths paths, IReadOnlyList<TargetPocketData> candidates, out Ball ball, out VisualPocket pocket)
    {
        (ball, pocket) = (null, null);
        float shortest = float.MaxValue;
        foreach (TargetPocketData candidate in candidates)
        {
            if (!candidate.BallHasFreePathToCueBall) continue;
            foreach (VisualPocket free in paths.FindFreePockets(candidate.Ball, WideAngle))
            {
                float distance = Vector2.Distance(candidate.Ball.Position, free.PocketRepresentation.Position);
                if (distance < shortest) (shortest, ball, pocket) = (distance, candidate.Ball, free);
            }
        }
        return pocket != null;
    }
}
