/*
 * Looks at the targets on the table instead of the candidates, and picks one whose centre is less
 * than a ball's diameter from a pocket's aim position.
 */
using System.Numerics;
using Game.Physics;

namespace Game.Matches.TargetPockets;

/// <summary>A target that hangs over a pocket.</summary>
public sealed class GetPocketForBallsTooCloseToPocket : TargetPocketResolverBase
{
    public override bool TryToGetTargetPocket(TablePaths paths, IReadOnlyList<TargetPocketData> candidates, out Ball ball, out VisualPocket pocket)
    {
        (ball, pocket) = (null, null);
        // The loops don't stop at a match, so of several pairs the last stays.
        foreach (Ball target in paths.TargetBalls)
            foreach (VisualPocket near in paths.Pockets)
                if (Vector2.Distance(target.Position, near.PocketRepresentation.AimPosition) < 2 * paths.BallRadius) (ball, pocket) = (target, near);
        return pocket != null;
    }
}
