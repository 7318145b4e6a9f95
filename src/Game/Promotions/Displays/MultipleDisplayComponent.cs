using Game.Promotions.Offers;

namespace Game.Promotions.Displays;

/// <summary>Shows all its offers side by side, in their order. What has been placed stays, also when its offer ends.</summary>
public class MultipleDisplayComponent : PromotionComponent
{
    private readonly Dictionary<Offer, SceneObject> placed = [];

    public override void OnRegister(List<Offer> offers)
    {
        base.OnRegister(offers);
        foreach (Offer _ in offers) GetNextOffer();
    }

    public override void OnOfferDeactivated(Offer offer) { }

    public override void CloseDisplay()
    {
        if (CurrentOffer is not { } offer) return;
        MarkAsShown(offer);
        offer.ActivatePopUpTriggerAndDeactivateDismissTrigger();
        GetNextOffer();
        LayoutDelegate.RefreshPromotionComponents();
    }

    protected override void OnDisable() => placed.Clear();

    protected override bool WantsDisplayOf(Offer offer) => !placed.ContainsKey(offer);

    protected override void OnLayoutMissing(Offer offer) { }

    protected override void GetNextOffer()
    {
        CurrentOfferIndex++;
        RequestDisplay(CurrentOffer);
    }

    protected override void AddDisplayToScene(SceneObject display, Offer offer)
    {
        if (!IsAllowedToShow) return;
        Manager.ShowDisplay(placed[offer] = display);
        foreach (Offer listed in OffersOfType) placed.GetValueOrDefault(listed)?.Transform.SetAsLastSibling(); // layouts come in any order
        ReportImpression(offer);
    }
}

/// <summary>Leaves it to a group on the placeholder to line the displays up.</summary>
public class MultipleDisplayComponentManager : PromotionComponentManager;
