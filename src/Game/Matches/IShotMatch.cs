using System.Numerics;
using Game.Physics;

namespace Game.Matches;

/// <summary>What the cue asks of the match that it is played in.</summary>
public interface IShotMatch
{
    /// <summary>Shoots the cue ball.</summary>
    /// <param name="direction">Of any length.</param>
    /// <param name="spinX">Side spin, -1 to 1.</param>
    /// <param name="spinY">Draw or follow, -1 to 1.</param>
    /// <param name="forceMultiplier">The share of the cue's full power, 0 to 1.</param>
    void TakeShot(Vector2 direction, float spinX, float spinY, float forceMultiplier);

    /// <summary>Whether the aiming line shows a ball as one that may be hit.</summary>
    bool IsLegalBall(BallType type);
}
