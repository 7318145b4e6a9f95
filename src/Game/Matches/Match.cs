using System.Numerics;
using Game.Matches.Rules;
using Game.Physics;

namespace Game.Matches;

/// <summary>Plays a level: prepares the turns, takes the shots and lets the rules act on what happens.</summary>
public sealed class Match : Behaviour
{
    public Ruleset Ruleset { get; private set; }
    /// <summary>Whether the match has cost a life.</summary>
    public bool PlayedFirstShot { get; private set; }

    /// <summary>Shoots the cue ball.</summary>
    /// <param name="direction">Of any length.</param>
    /// <param name="spinX">Side spin, -1 to 1.</param>
    /// <param name="spinY">Draw or follow, -1 to 1.</param>
    /// <param name="forceMultiplier">The share of the cue's full power, 0 to 1.</param>
    public void TakeShot(Vector2 direction, float spinX, float spinY, float forceMultiplier) { }

    /// <summary>Whether the aiming line shows a ball as one that may be hit.</summary>
    public bool IsLegalBall(BallType type) => true;
    /// <summary>Whether the level was tried before.</summary>
    public bool HasAttempted() => false;
}
