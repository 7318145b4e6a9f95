/*
 * Starts the entrance of a lone pack: the popup asks its controller to animate as it begins, and
 * the controller hands the pack's animation the title shine and the start of the border glints.
 */
using Game.Promotions.Displays;

namespace Game.Shop.StarterPacks;

/// <summary>The popup of a single pack.</summary>
public sealed class StarterPackDeal1Popup : PromoPopup
{
    [Field] private StarterPackDeal1Controller starterPackController;

    protected override void Begin() => starterPackController.StartAnimation();
}

public sealed class StarterPackDeal1Controller : StarterPackController
{
    [Field] private StarterPackAnimation starterPackAnimation;

    public override void StartAnimation() =>
        starterPackAnimation.CreateAnimationSequence(ShinyTitleDuration, TitleShine, StartBorderShinySequence, startAnimation: true, CompleteAnimation);
}
