/*
 * Goes through the candidates in order and stops at the first with a free way to any pocket, so
 * the nearest pocket is sought for that ball only, not across all balls.
 */
using System.Numerics;
using Game.Physics;

namespace Game.Matches.TargetPockets;

/// <summary>A ball with a free way to a pocket, however the cue ball gets there.</summary>
public sealed class GetClosestFreePocket : TargetPocketResolverBase
{
    public override bool TryToGetTargetPocket(TablePaths paths, IReadOnlyList<TargetPocketData> candidates, out Ball ball, out VisualPocket pocket)
    {
        foreach (TargetPocketData candidate in candidates)
        {
            ball = candidate.Ball;
            // MinBy gives null when no pocket is free, which sends the loop to the next candidate.
            pocket = paths.Pockets
                .Where(listed => paths.HasFreePathToPocket(candidate.Ball, listed))
                .MinBy(listed => Vector2.DistanceSquared(candidate.Ball.Position, listed.PocketRepresentation.AimPosition));
            if (pocket != null) return true;
        }
        (ball, pocket) = (null, null);
        return false;
    }
}
