/*
 * Fills a banner place with one offer at a time. Registering, listing and closing all lead to
 * GetNextOffer, which acts only while no offer is current, and AddDisplayToScene then shows the
 * display that was requested. The button belongs to the place and not to the banner, so its list
 * of graphics has to follow each change of display.
 */
using Engine.Interface;
using Engine.Scenes;
using Game.Configuration.Tables;
using Game.Promotions.Layouts;
using Game.Promotions.Offers;
using Game.UI.Controls;
using Game.Variables;

namespace Game.Promotions.Displays;

/// <summary>Shows the first of its offers that the player has not yet seen in the shop, from a certain level on and never in a match.</summary>
public sealed class BannerDisplayComponent : PromotionComponent
{
    private const string GameplayScene = "Gameplay";

    [Field] private LevelUnlockablesEntityObserver unlockablesEntityObserver;
    [Field] private IntVariable maximumUnlockedLevel;

    /// <summary>Takes the presses for whatever banner is shown, and tints all of it.</summary>
    [Field] private KVTintTransitionButton button;

    [Field] private DisplayType shopDisplayType = DefaultPromotionLayout.ShopOffersSection;

    private List<Graphic> bannerGraphics = [];

    /// <summary>
    /// Without an entity the comparison is with null and therefore false, so no banner comes. With
    /// a LevelUnlock of 10, a maximum of 9 is enough.
    /// </summary>
    public bool ShouldInitializeBannerComponent() =>
        SceneManager.ActiveScene.Name != GameplayScene && maximumUnlockedLevel.Value + 1 >= unlockablesEntityObserver.Entity?.LevelUnlock;

    public override bool OfferMeetsRequirementsToShow(Offer offer) => base.OfferMeetsRequirementsToShow(offer) && !WasPromoInShopShown(offer);

    public override void OnRegister(List<Offer> offers)
    {
        base.OnRegister(offers);
        GetNextOffer();
    }

    public override void CloseDisplay()
    {
        if (!IsShowingDisplay) return;
        Offer offer = CurrentOffer;
        // Takes out just the graphics that this banner added; those that the button had before
        // stay.
        button.Graphics.RemoveAll(bannerGraphics.Contains);
        CurrentDisplayObject = null;
        Drop(offer);
        offer.UnloadOfferLayoutForDisplay(DisplayType);
        MarkAsShown(offer);
        // Comes last, because GetNextOffer returns at once while an offer is still current.
        GetNextOffer();
    }

    protected override void Initialize() => button.OnClick.Add(() =>
    {
        if (IsShowingDisplay) CurrentDisplayObject.GetComponentInChildren<ActionComponent>()?.ExecuteAction();
    });

    protected override void Activate()
    {
        KRXShopSettings.Instance.OnShopClosedEvent += LeaveIfSeenInShop;
        base.Activate();
    }

    protected override void OnDisable()
    {
        // The shared settings would otherwise go on calling a disabled banner.
        KRXShopSettings.Instance.OnShopClosedEvent -= LeaveIfSeenInShop;
        base.OnDisable();
    }

    protected override void OnListed(Offer offer, bool isNew) => GetNextOffer();

    protected override void GetNextOffer()
    {
        if (CurrentOffer != null || !ShouldInitializeBannerComponent()) return;
        CurrentOffer = OffersOfType.Find(OfferMeetsRequirementsToShow);
        RequestDisplay(CurrentOffer);
    }

    protected override void AddDisplayToScene(SceneObject display, Offer offer) => WhenFilled(display, offer, () =>
    {
        // The list is kept so that CloseDisplay can remove the same graphics again.
        if (Show(display)) button.Graphics.AddRange(bannerGraphics = display.GetComponentsInChildren<Graphic>());
    });

    /// <summary>
    /// An offer without a shop display fails the pattern, and so counts as unseen.
    /// </summary>
    private bool WasPromoInShopShown(Offer offer) => offer.GetDisplay(shopDisplayType) is { Shown: true };

    private void LeaveIfSeenInShop()
    {
        if (CurrentOffer != null && WasPromoInShopShown(CurrentOffer)) OnOfferDeactivated(CurrentOffer);
    }
}

public sealed class BannerDisplayComponentManager : PromotionComponentManager;
