using Engine.Animation;

namespace Game.Matches.TargetPockets;

/// <summary>The glow of the pocket that counts.</summary>
public sealed class TargetPocketHighlight : Behaviour
{
    [Field] private Animator animator;

    public void PlayEnterAnimation(bool isCorner) => animator.SetTrigger(isCorner ? "StartCorner" : "StartCenter");
}
