using System.Numerics;
using Engine.Objects;

namespace Engine.Colliders;

/// <summary>The shape of an object in the plane, for those who measure it.</summary>
public abstract class Collider : Component
{
    [Field] private Vector2 offset;

    /// <summary>The shape's origin, in local units.</summary>
    public Vector2 Offset { get => offset; set => offset = value; }

    protected Vector2 ToWorld(Vector2 local)
    {
        Vector3 world = Transform.TransformPoint(new Vector3(local + offset, 0));
        return new Vector2(world.X, world.Y);
    }
}
