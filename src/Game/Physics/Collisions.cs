using System.Numerics;

namespace Game.Physics;

/// <summary>A contact of a shot. Time is in simulated seconds, and force is the speed at which the two met.</summary>
public abstract class Collision(float time, float force, long timeStamp)
{
    public float Time { get; } = time;
    public float Force { get; } = force;
    /// <summary>Orders the contacts of a match: simulated time in steps of 100 nanoseconds.</summary>
    public long TimeStamp { get; } = timeStamp;
}

/// <summary>Two balls met. Ball A is the earlier one in the table's list.</summary>
public sealed class BallBallCollision(float time, float force, long timeStamp, Ball ballA, Ball ballB) : Collision(time, force, timeStamp)
{
    public Ball BallA { get; } = ballA;
    public Ball BallB { get; } = ballB;
}

/// <summary>A ball met a part of the table.</summary>
public abstract class BallCollision(float time, float force, long timeStamp, Ball ball) : Collision(time, force, timeStamp)
{
    public Ball Ball { get; } = ball;
}

public sealed class BallLineCollision(float time, float force, long timeStamp, Ball ball, Vector2 pointA, Vector2 pointB)
    : BallCollision(time, force, timeStamp, ball)
{
    public Vector2 PointA { get; } = pointA;
    public Vector2 PointB { get; } = pointB;
    /// <summary>Turns the segment onto the x axis.</summary>
    public float Angle => -PlaneMath.CalculateAngle(PointB - PointA);
}

public sealed class BallPointCollision(float time, float force, long timeStamp, Ball ball, Vector2 point) : BallCollision(time, force, timeStamp, ball)
{
    public Vector2 Point { get; } = point;
}

/// <summary>A pocket captured a ball. Its time is 0; the time stamp tells when.</summary>
public sealed class BallPocketCollision(float force, long timeStamp, Ball ball, Pocket pocket) : BallCollision(0, force, timeStamp, ball)
{
    public Pocket Pocket { get; } = pocket;
}
