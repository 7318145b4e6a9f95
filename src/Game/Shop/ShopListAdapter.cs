/*
 * Registers with the promotion manager, receives the offers of its display type and loads a layout
 * for each before it fills the list. Offers and layouts are two parallel collections, and every
 * holder method relies on the same index meaning the same offer in both. LoadCards keeps them in
 * step when it drops offers without a usable layout. Cards are built on demand, and an impression
 * is sent when a card is filled.
 */
using System.Collections;
using Engine.Interface;
using Game.Promotions;
using Game.Promotions.Layouts;
using Game.Promotions.Offers;

namespace Game.Shop;

/// <summary>The shop's cards: one for each offer that was active when it opened, made of that offer's own layout.</summary>
public sealed class ShopListAdapter : ListView, IPromotionComponent
{
    /// <summary>These are always there, so that nobody needs to be told that they were seen.</summary>
    private const string CoinDealSubFamily = "CoinDeal";

    [Field] private DisplayType displayType = DefaultPromotionLayout.ShopOffersSection;
    [Field] private int numberOfDisplays = -1;
    [Field] private bool showsAutoDisplays;
    [Field] private TernaryBoolean sendAnalyticsEvents = TernaryBoolean.Yes;
    [Field] private TernaryBoolean keepInFocusIfDeactivatedWhileOnFocus = TernaryBoolean.Yes;

    /// <summary>
    /// Lasts as long as the list, so scrolling a card away and back does not send a second
    /// impression.
    /// </summary>
    private readonly HashSet<Offer> reported = [];
    private List<Offer> offersOfType = [];
    private SceneObject[] layouts = [];

    /// <summary>
    /// ShopPopup polls this each frame and shows itself only once it is true.
    /// </summary>
    public bool IsShopListAdapterInitialized => IsReady;

    public PromoAnalytics.DisplayGenerationType DisplayGenerationType => PromoAnalytics.DisplayGenerationType.Manual;
    public DisplayType DisplayType => displayType;
    public bool ShowsAutoDisplays => showsAutoDisplays;
    public int NumberOfDisplays => numberOfDisplays;
    public bool IsShowingDisplay => false;
    public bool ShouldSendAnalyticsEvents => sendAnalyticsEvents == TernaryBoolean.Yes;

    /// <summary>
    /// The list is kept as given until LoadCards puts its own filtered copy in its place, so it
    /// must arrive before Begin.
    /// </summary>
    public void OnRegister(List<Offer> offers) => offersOfType = offers;

    public void OnOfferIsReady(Offer offer, List<Offer> offers) { }

    public void OnOfferDeactivated(Offer offer) { }

    public bool OfferMeetsRequirementsToShow(Offer offer) => offer?.GetDisplay(displayType) != null;

    /// <summary>
    /// Cards come only from LoadCards, so a request to show a single offer is declined.
    /// </summary>
    public bool ShowOffer(Offer offer) => false;

    public bool IsOfferInFocus(Offer offer, Action onReleased)
    {
        if (!offersOfType.Contains(offer) || offer.GetDisplay(displayType) is not { } display) return false;
        if (!PromotionDisplay.IsOn(display.KeepInFocusIfDeactivatedWhileOnFocus, keepInFocusIfDeactivatedWhileOnFocus)) return false;
        // The callback is tied to the life of the whole list, not to the single card. When the
        // answer is false, it is not registered.
        Life.AtEnd(onReleased);
        return true;
    }

    protected override void Activate() => PromoManager.Instance.RegisterDisplayComponent(this);

    protected override void Begin() => StartRoutine(LoadCards());

    protected override void Deactivate() => PromoManager.Instance.UnregisterDisplayComponent(this);

    protected override void Teardown() => offersOfType.ForEach(offer => offer.UnloadOfferLayoutForDisplay(displayType));

    protected override ViewsHolder CreateViewsHolder(int itemIndex)
    {
        ShopViewsHolder holder = new(layouts[itemIndex]);
        holder.Init(holder.Layout, Content, itemIndex);
        return holder;
    }

    /// <summary>
    /// A holder is built from one layout, so it can only be used again where the very same layout
    /// object is due.
    /// </summary>
    protected override bool IsRecyclable(ViewsHolder holder, int itemIndex) => ((ShopViewsHolder)holder).Layout == layouts[itemIndex];

    protected override void CollectItemsSizes(Span<float> sizes)
    {
        // Cards may differ in width, so each size is taken from its layout before a card exists.
        for (int i = 0; i < sizes.Length; i++) sizes[i] = ((UIRect)layouts[i].Transform).SizeDelta.X;
    }

    protected override void UpdateViewsHolder(ViewsHolder holder)
    {
        Offer offer = offersOfType[holder.ItemIndex];
        holder.Root.Name = offer.Config.OfferName;
        // A card that cannot be filled is hidden, and its offer is neither marked as shown nor
        // reported; the other cards go on.
        if (!Guard.Try(() => PromoLayout.ShowOffer(holder.Root.SceneObject, offer, this)))
        {
            holder.Root.SceneObject.SetActive(false);
            return;
        }
        offer.SetShown(displayType, true);
        // Add stands last, so that an offer enters the set only when its impression is really
        // sent.
        if (ShouldSendAnalyticsEvents && offer.Config.SubFamilyId != CoinDealSubFamily && reported.Add(offer))
        {
            PromoAnalytics.SendImpressionEvent(offer.Config, displayType.GetDisplayName(), DisplayGenerationType);
        }
    }

    /// <summary>An offer whose layout is missing or no card is left out.</summary>
    private IEnumerator LoadCards()
    {
        layouts = new SceneObject[offersOfType.Count];
        int awaited = layouts.Length;
        foreach ((int index, Offer offer) in offersOfType.Index())
        {
            PromotionDisplay display = offer.GetDisplay(displayType);
            // Layouts may arrive in any order; the captured index puts each in its offer's slot.
            PromoManager.Instance.DeliveryDelegate.LoadLayoutForOffer(offer.Config.CampaignId, display.OfferId, display.DisplayName, (layout, _) =>
            {
                if (layout != null && PromoLayout.IsPart(layout)) layouts[index] = layout;
                else Log.Error($"The offer {offer.Config.OfferName} is left out of the shop: {display.DisplayName} is no card.");
                // Counted down for a failed layout too, as the loop below would otherwise wait
                // forever.
                awaited--;
            });
        }
        while (awaited > 0) yield return null;
        // Must come before the next line, because it reads layouts by the old indexes. From [A,
        // null, C] both collections keep the first and third entries, and the indexes match again.
        offersOfType = [.. offersOfType.Where((_, index) => layouts[index] != null)];
        layouts = Array.FindAll(layouts, static layout => layout != null);
        ResetItems(layouts.Length);
    }

    /// <summary>A card, which can show any offer that has the same layout.</summary>
    private sealed class ShopViewsHolder(SceneObject layout) : ViewsHolder
    {
        public SceneObject Layout => layout;
    }
}
