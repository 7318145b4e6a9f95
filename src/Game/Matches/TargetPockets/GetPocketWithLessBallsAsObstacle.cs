/*
 * Counts what lies between cue ball and candidate and between candidate and pocket, and keeps the
 * pair with the fewest obstacles. Candidates whose way from the cue ball meets a cushion first are
 * left out.
 */
using Game.Physics;

namespace Game.Matches.TargetPockets;

/// <summary>The way with the least in it.</summary>
public sealed class GetPocketWithLessBallsAsObstacle : TargetPocketResolverBase
{
    public override bool TryToGetTargetPocket(TablePaths paths, IReadOnlyList<TargetPocketData> candidates, out Ball ball, out VisualPocket pocket)
    {
        (ball, pocket) = (null, null);
        int fewestBeforeBall = int.MaxValue, fewestBeforePocket = int.MaxValue;
        foreach (TargetPocketData candidate in candidates)
        {
            int beforeBall = paths.CountObstacles(paths.CueBall.Position, candidate.Ball.Position, out bool startsWithCushion);
            if (startsWithCushion) continue;
            foreach (VisualPocket listed in candidate.VisualPockets)
            {
                int beforePocket = paths.CountObstacles(candidate.Ball.Position, listed.PocketRepresentation.AimPosition, out _);
                // A pair must be no worse in both counts. After 1 and 2, a pair with 0 and 3 is
                // dropped, while 0 and 2 replaces it; on equal counts the later pair wins.
                if (beforeBall > fewestBeforeBall || beforePocket > fewestBeforePocket) continue;
                (fewestBeforeBall, fewestBeforePocket, ball, pocket) = (beforeBall, beforePocket, candidate.Ball, listed);
            }
        }
        return pocket != null;
    }
}
