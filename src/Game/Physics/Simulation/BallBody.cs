using System.Numerics;

namespace Game.Physics.Simulation;

public enum BallPhase
{
    /// <summary>Not part of the simulation.</summary>
    Off,
    InPlay,
    /// <summary>Captured, and still rolling away under the cloth: it meets cushions but no balls.</summary>
    InPocket
}

/// <summary>All that the simulation knows of one ball.</summary>
public sealed class BallBody
{
    public Vector2 Position;
    public Vector2 Velocity;
    /// <summary>Radians per second. X and y are the rolling, z is the side spin.</summary>
    public Vector3 Spin;
    public float Radius;
    public BallPhase Phase;
    /// <summary>The pocket that captured the ball, until it is spotted again.</summary>
    public Pocket Pocket;
    /// <summary>How far the ball has turned since it was created.</summary>
    public Quaternion Turn = Quaternion.Identity;

    public bool IsMoving => Velocity != Vector2.Zero || Spin != Vector3.Zero;

    public void Stop()
    {
        Velocity = Vector2.Zero;
        Spin = Vector3.Zero;
    }
}
