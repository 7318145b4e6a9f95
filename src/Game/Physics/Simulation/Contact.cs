using System.Numerics;

namespace Game.Physics.Simulation;

public enum ContactKind { None, Ball, Segment, Point }

/// <summary>A ball meeting another ball, a cushion segment or the end point of one.</summary>
public struct Contact
{
    public ContactKind Kind;
    /// <summary>Seconds from the start of the search.</summary>
    public float Time;
    /// <summary>The speed at which the two met.</summary>
    public float Force;
    public BallBody Ball;
    public BallBody Other;
    /// <summary>The segment, or the end point at <see cref="PointA"/>.</summary>
    public Vector2 PointA, PointB;
}
