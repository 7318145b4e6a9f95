/*
 * Finds a candidate close to a cushion, sweeps a circle of the ball's size along that cushion and
 * takes the pocket at the end of the way. TryFindCushion gives the contact, GetWayAlong turns it
 * into a direction, and FindPocket reads the hits of the sweep. If any step yields nothing, the
 * next candidate is tried. The hits array is reused, so only its first count entries belong to the
 * current sweep.
 */
using System.Numerics;
using Engine.Colliders;
using Game.Physics;

namespace Game.Matches.TargetPockets;

/// <summary>A ball at a cushion that can run along it to the pocket at its end.</summary>
public sealed class GetPocketIfBallIsNearToCushion : TargetPocketResolverBase
{
    private const float NearCushion = 15;
    private const float Reach = 500;

    private static readonly Vector2[] sides = [Vector2.UnitY, Vector2.UnitX, -Vector2.UnitY, -Vector2.UnitX];

    private readonly CastHit[] hits = new CastHit[32];

    public override bool TryToGetTargetPocket(TablePaths paths, IReadOnlyList<TargetPocketData> candidates, out Ball ball, out VisualPocket pocket)
    {
        foreach (TargetPocketData candidate in candidates)
        {
            ball = candidate.Ball;
            if (!TryFindCushion(paths, ball, out CastHit cushion)) continue;
            Vector2 way = GetWayAlong(cushion, ball, paths.CueBall);
            int count = Cast.Circle(cushion.Point, paths.BallRadius, way, hits, Reach, paths.Layers);
            pocket = FindPocket(paths, ball, hits.AsSpan(0, count));
            if (pocket != null) return true;
        }
        (ball, pocket) = (null, null);
        return false;
    }

    private static bool TryFindCushion(TablePaths paths, Ball ball, out CastHit cushion)
    {
        cushion = default;
        // The first side that hits wins, not the nearest: in a corner, a cushion along Y is taken
        // before one along X.
        foreach (Vector2 side in sides)
            if (Cast.Ray(ball.Position, side, out cushion, NearCushion, paths.CushionLayers)) return true;
        return false;
    }

    /// <summary>Along the cushion, and away from the cue ball.</summary>
    private static Vector2 GetWayAlong(in CastHit cushion, Ball ball, Ball cueBall)
    {
        Vector2 away = ball.Position - cueBall.Position, side = Vector2.Abs(cushion.Point - ball.Position), normal = cushion.Normal;
        // A contact mainly above or below the ball means a way along X, but only if the cushion is
        // level; a slanted one gives no direction.
        if (side.X < side.Y) return MathF.Abs(normal.X) < 1e-5f ? new Vector2(away.X > 0 ? 1 : -1, 0) : Vector2.Zero;
        float up = away.Y > 0 ? 1 : -1;
        // The sign of normal.X makes the tangent point up before the factor is applied: normals
        // (1, 0) and (-1, 0) both give (0, 1) when the ball lies above the cue ball.
        return up * MathF.Sign(normal.X) * new Vector2(-normal.Y, normal.X);
    }

    /// <summary>The last pocket before a cushion bars the way, unless another target lies there.</summary>
    private static VisualPocket FindPocket(TablePaths paths, Ball ball, ReadOnlySpan<CastHit> hits)
    {
        VisualPocket found = null;
        bool isBarred = false;
        // The order of the hits matters, as a pocket listed after a barring cushion no longer
        // counts. Another target rules the way out even behind that cushion.
        foreach (CastHit hit in hits)
        {
            SceneObject met = hit.Collider.SceneObject;
            if (met != ball.SceneObject && Array.Exists(paths.TargetBalls, target => target.SceneObject == met)) return null;
            // The cushion that the ball runs along is touched from the beginning.
            isBarred |= paths.IsCushion(hit) && hit.Distance > 0;
            if (!isBarred && Array.Find(paths.Pockets, pocket => pocket.SceneObject == met) is { } pocket) found = pocket;
        }
        return found;
    }
}
