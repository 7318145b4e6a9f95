/*
 * Returns the first candidate in the list that the cue ball can reach and that has a free way to
 * one of its own pockets. Distance plays no part; the order of both lists decides.
 */
using Game.Physics;

namespace Game.Matches.TargetPockets;

/// <summary>A ball that can be hit and potted straight away.</summary>
public sealed class GetFirstTargetPocket : TargetPocketResolverBase
{
    public override bool TryToGetTargetPocket(TablePaths paths, IReadOnlyList<TargetPocketData> candidates, out Ball ball, out VisualPocket pocket)
    {
        foreach (TargetPocketData candidate in candidates)
        {
            if (!candidate.BallHasFreePathToCueBall) continue;
            ball = candidate.Ball;
            pocket = Array.Find(candidate.VisualPockets, listed => paths.HasFreePathToPocket(candidate.Ball, listed));
            if (pocket != null) return true;
        }
        (ball, pocket) = (null, null);
        return false;
    }
}
