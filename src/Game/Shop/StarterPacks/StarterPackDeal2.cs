/*
 * Brings in two packs one after the other: the popup calls its controller, which starts the second
 * pack at once, fades in the separator and plays the first pack a little later.
 */
using Engine.Animation;
using Engine.Interface;
using Game.Promotions.Displays;

namespace Game.Shop.StarterPacks;

/// <summary>The popup of two packs side by side.</summary>
public sealed class StarterPackDeal2Popup : PromoPopup
{
    [Field] private StarterPackDeal2Controller starterPackController;

    protected override void Begin() => starterPackController.StartAnimation();
}

/// <summary>The second pack, the larger one, comes in first.</summary>
public sealed class StarterPackDeal2Controller : StarterPackController
{
    [Field] private StarterPackAnimation starterPackDeal1Animation;
    [Field] private StarterPackAnimation starterPackDeal2Animation;
    [Field] private CanvasGroup uiSeparator;
    [Field] private float uiSeparatorFadeDuration = 0.5f;
    [Field] private float delayBetweenAnimations = 0.1f;

    public override void StartAnimation()
    {
        starterPackDeal2Animation.CreateAnimationSequence(ShinyTitleDuration, TitleShine, StartBorderShinySequence, startAnimation: true, CompleteAnimation);
        // The title and the border are shared, so they go with the other pack alone; this one is
        // built but not yet played.
        starterPackDeal1Animation.CreateAnimationSequence(ShinyTitleDuration, null, null, startAnimation: false, CompleteAnimation);
        if (CompleteAnimation) return;
        uiSeparator.Alpha = 0;
        uiSeparator.FadeTo(1, uiSeparatorFadeDuration);
        // The delay counts from this call, not from the end of the other entrance, so with 0.1 the
        // two overlap if the first to start takes longer than that.
        Tween.Call(delayBetweenAnimations, starterPackDeal1Animation.PlayAnimation).OwnedBy(this);
    }
}
