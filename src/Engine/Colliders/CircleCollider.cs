using System.Numerics;
using Engine.Objects;

namespace Engine.Colliders;

public sealed class CircleCollider : Collider
{
    [Field] private float radius = 0.5f;

    public float Radius { get => radius; set => radius = value; }
    /// <summary>The centre in the world.</summary>
    public Vector2 Center => ToWorld(Vector2.Zero);
}
