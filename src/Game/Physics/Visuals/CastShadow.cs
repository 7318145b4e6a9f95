using System.Numerics;

namespace Game.Physics.Visuals;

/// <summary>Keeps a shadow on the side away from the light, however the thing that casts it is turned.</summary>
public sealed class CastShadow : Behaviour
{
    [Field] private Vector2 offset;

    private Vector3 ownPlace;

    protected override void Initialize() => ownPlace = Transform.LocalPosition;

    protected override void LateUpdate()
    {
        Vector3 place = Transform.Parent.TransformPoint(ownPlace) + new Vector3(offset, 0);
        if (Transform.Position != place) Transform.Position = place;
    }
}
