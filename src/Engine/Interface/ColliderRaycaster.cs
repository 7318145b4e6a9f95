using System.Numerics;
using Engine.Colliders;
using Engine.Drawing;
using Engine.Objects;

namespace Engine.Interface;

/// <summary>Lets presses land on the colliders that the camera on the same object sees.</summary>
public sealed class ColliderRaycaster : PointerRaycaster
{
    private const float FingertipRadius = 1e-4f;

    [Field] private string[] layers = [];

    private readonly CastHit[] hits = new CastHit[16];
    private int? eventMask;
    private Camera camera;

    /// <summary>One bit for each layer that takes presses: the authored layers, or all if none are named.</summary>
    public int EventMask
    {
        get => eventMask ??= layers.Length == 0 ? Cast.AllLayers : Layers.MaskOf(layers);
        set => eventMask = value;
    }

    public override Camera Camera => camera != null ? camera : camera = GetComponent<Camera>();

    public override SceneObject Find(Vector2 screenPosition)
    {
        Vector3 point = Camera.ScreenToWorld(screenPosition);
        int count = Cast.Circle(new(point.X, point.Y), FingertipRadius, Vector2.UnitX, hits, 0, EventMask);
        SceneObject nearest = null;
        foreach (CastHit hit in hits.AsSpan(0, count))
            if (nearest == null || hit.Collider.Transform.Position.Z < nearest.Transform.Position.Z) nearest = hit.Collider.SceneObject;
        return nearest;
    }
}
