using System.Numerics;
using Engine.Objects;

namespace Engine.Colliders;

public sealed class CircleCollider : Collider
{
    [Field] private float radius = 0.5f;

    public float Radius { get => radius; set => radius = value; }
    /// <summary>The centre in the world.</summary>
    public Vector2 Center => ToWorld(Vector2.Zero);

    /// <summary>The radius in the world. A stretched circle stays round and takes the larger side.</summary>
    public float WorldRadius
    {
        get
        {
            Vector3 scale = Vector3.Abs(Transform.LossyScale);
            return radius * Math.Max(scale.X, scale.Y);
        }
    }

    internal override bool Meet(in Sweep sweep, out Touch touch) => sweep.MeetCircle(Center, WorldRadius, out touch);
}
