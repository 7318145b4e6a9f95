using System.Numerics;
using Engine.Colliders;
using Game.Physics.Cushions;

namespace Game.Physics;

/// <summary>A pocket in the scene of a table, from whose parts its <see cref="Pocket"/> record is made.</summary>
public sealed class VisualPocket : Behaviour
{
    [Field] private CircleCollider circleCollider;
    [Field] private Transform aimPosition;
    [Field] private Transform highlightPlaceholder;
    // Must lie in the table, farther from the centre than twice the radius and a little more: a captured ball rolls there.
    [Field] private Vector2 accelerationPosition = new(0, -1);
    [Field] private CircleCollider cushionCollider;
    [Field] private PocketType type;

    private Pocket pocket;

    public PocketType Type => type;
    /// <summary>Where a mark for this pocket is shown.</summary>
    public Transform HighlightPlaceholder => highlightPlaceholder;
    public Pocket PocketRepresentation
    {
        get
        {
            if (pocket is null) UpdateRepresentation();
            return pocket;
        }
    }

    /// <summary>Makes the record anew, after the pocket was moved or cut into the cushions.</summary>
    public void UpdateRepresentation()
    {
        CushionCutter cutter = GetComponent<CushionCutter>();
        Vector2 aim = aimPosition.Position.AsVector2(), acceleration = Transform.TransformPoint(new Vector3(accelerationPosition, 0)).AsVector2();
        pocket = new Pocket(
            circleCollider.Center, aim, circleCollider.Radius, acceleration,
            cutter == null ? [] : [.. cutter.BorderPoints], cushionCollider.Radius, cushionCollider.Center);
    }
}
