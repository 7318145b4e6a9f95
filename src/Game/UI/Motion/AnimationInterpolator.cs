using System.Numerics;
using Engine.Interface;

namespace Game.UI.Motion;

/// <summary>Stands between two places. An animation moves it by a single number.</summary>
public sealed class AnimationInterpolator : InterfaceBehaviour
{
    [Field] private UIRect destination;
    [Field] private UIRect origin;
    /// <summary>0 at the origin, 1 at the destination.</summary>
    [Field] private float translationDelta;

    private Vector3 destinationPosition, originPosition;

    protected override void Begin()
    {
        float depth = Transform.Position.Z;
        originPosition = origin.Position with { Z = depth };
        destinationPosition = destination.Position with { Z = depth };
    }

    protected override void LateUpdate() =>
        Transform.Position = Vector3.Lerp(originPosition, destinationPosition, Math.Clamp(translationDelta, 0, 1));
}
