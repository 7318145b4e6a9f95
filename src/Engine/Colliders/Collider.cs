using System.Numerics;
using Engine.Objects;
using Engine.Running;

namespace Engine.Colliders;

/// <summary>The shape of an object in the plane, for casts and for those who measure it.</summary>
public abstract class Collider : Behaviour
{
    private static readonly PerRun<List<Collider>> active = new(static () => []);

    [Field] private Vector2 offset;

    /// <summary>The shape's origin, in local units.</summary>
    public Vector2 Offset { get => offset; set => offset = value; }

    /// <summary>Those that casts can hit, in the order in which they became active.</summary>
    internal static IReadOnlyList<Collider> Active => active.Value;

    internal override void Connect() => active.Value.Add(this);
    internal override void Disconnect() => active.Value.Remove(this);

    /// <summary>Moves a circle, or a point where the radius is 0, until it touches the shape.</summary>
    internal abstract bool Meet(in Sweep sweep, out Touch touch);

    protected Vector2 ToWorld(Vector2 local)
    {
        Vector3 world = Transform.TransformPoint(new Vector3(local + offset, 0));
        return new Vector2(world.X, world.Y);
    }
}
