using System.Numerics;
using Engine.Objects;

namespace Engine.Colliders;

public sealed class BoxCollider : Collider
{
    [Field] private Vector2 size = Vector2.One;

    public Vector2 Size { get => size; set => size = value; }
}
