using System.Numerics;
using Game.Physics;

namespace Game.Presentation.Effects;

/// <summary>Puts a pocket's reward on the rail beside it, with its tip towards the pocket.</summary>
public sealed class PocketTag : Behaviour
{
    /// <summary>The part whose down side is the tip.</summary>
    [Field] private Transform pin;
    [Field] private float alongRail = 21;
    [Field] private float outwards = 6;

    protected override void Begin()
    {
        VisualPocket pocket = GetComponentInParent<VisualPocket>();
        Vector2 center = pocket.PocketRepresentation.Position, inwards = Vector2.Normalize(pocket.PocketRepresentation.AimPosition - center);

        // Of the two rails that meet the pocket, the more level one.
        float degrees = pocket.Type == PocketType.CornerPocket ? 45 : 90;
        Vector2 left = PlaneMath.RotateVector(inwards, degrees), right = PlaneMath.RotateVector(inwards, -degrees);
        bool isLeft = Math.Abs(left.X) > Math.Abs(right.X);
        Vector2 rail = isLeft ? left : right, offset = rail * alongRail + PlaneMath.RotateVector(rail, isLeft ? 90 : -90) * outwards;

        Transform.Position = new(center + offset, 0);
        pin.Angle = float.RadiansToDegrees(MathF.Atan2(offset.Y, offset.X)) - 90;
    }
}
