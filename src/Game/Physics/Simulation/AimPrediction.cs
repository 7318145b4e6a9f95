using System.Numerics;

namespace Game.Physics.Simulation;

/// <summary>The first contact of a cue ball sent in a direction. Its kind is none when there is nothing to show.</summary>
public readonly record struct AimPrediction
{
    public ContactKind Kind { get; init; }
    /// <summary>How far the cue ball goes until then.</summary>
    public float Distance { get; init; }
    /// <summary>Where its centre is at the contact.</summary>
    public Vector2 Position { get; init; }
    /// <summary>The ball it meets, if it meets one.</summary>
    public BallBody Target { get; init; }
    /// <summary>Where the two balls go from there, in shares of the cue ball's speed.</summary>
    public Vector2 CueBallDeparture { get; init; }
    public Vector2 TargetDeparture { get; init; }
}
