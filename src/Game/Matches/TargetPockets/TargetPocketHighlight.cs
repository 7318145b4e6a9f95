/*
 * Puts a single glow onto a pocket's placeholder, switches it on and starts the animation that
 * suits the pocket.
 */
using Engine.Animation;
using Game.Physics;

namespace Game.Matches.TargetPockets;

/// <summary>The glow of the pocket that counts.</summary>
public sealed class TargetPocketHighlight : Behaviour
{
    [Field] private Animator animator;

    public void ShowOn(VisualPocket pocket)
    {
        Transform place = pocket.HighlightPlaceholder;
        (Transform.LocalPosition, Transform.LocalRotation, Transform.LocalScale) = (place.Position, place.Rotation, place.LocalScale);
        SceneObject.SetActive(true);
        // Any type other than CornerPocket gets the centre animation.
        animator.SetTrigger(pocket.Type == PocketType.CornerPocket ? "StartCorner" : "StartCenter");
    }
}
