using Game.Promotions.Offers;

namespace Game.Promotions;

// Brings active offers and the places that show them together. Whoever is told may come or go meanwhile, so lists are walked as copies.
public sealed partial class PromoSystem
{
    private readonly List<IPromotionComponent> components = [];

    public void RegisterDisplayComponent(IPromotionComponent component)
    {
        List<Offer> shown = GetOffersForComponent(component);
        components.Add(component);
        component.OnRegister(shown);
    }

    public void UnregisterDisplayComponent(IPromotionComponent component) => components.Remove(component);

    /// <summary>Asks the first component of a display type, such as "StartPagePopup", to show an offer now.</summary>
    /// <returns>Whether there is one, the offer has such a display, and the component agreed.</returns>
    public bool ShowOfferForDisplayType(string displayName, Offer offer) =>
        GetComponentsWithDisplayTypesOfOffer(offer).Find(component => component.DisplayType.GetDisplayName() == displayName)?.ShowOffer(offer) ?? false;

    /// <summary>Takes an offer that one component has shown away from the others of its type that would show it by themselves.</summary>
    public void HideOfferDisplayForNotShownDisplays(Offer offer, IPromotionComponent caller)
    {
        foreach (IPromotionComponent other in ComponentsOf(caller.DisplayType))
        {
            if (other != caller && other.ShowsAutoDisplays) other.OnOfferDeactivated(offer);
        }
    }

    internal void ShowOfferDisplay(Offer offer)
    {
        if (isCatchingUp)
        {
            changedInAbsence.TryAdd(offer, false);
            return;
        }
        foreach (IPromotionComponent component in GetComponentsWithDisplayTypesOfOffer(offer))
        {
            if (GetOffersForComponent(component) is { Count: > 0 } shown) component.OnOfferIsReady(offer, shown);
        }
    }

    internal void HideOfferDisplay(Offer offer)
    {
        if (isCatchingUp)
        {
            changedInAbsence[offer] = true;
            return;
        }
        foreach (IPromotionComponent component in GetComponentsWithDisplayTypesOfOffer(offer)) component.OnOfferDeactivated(offer);
    }

    /// <summary>Only the components of the offer's first display are asked.</summary>
    internal bool IsOfferInFocusForAnyDisplay(Offer offer, Action onReleased) =>
        offer.Displays is [{ } first, ..] && ComponentsOf(first.DisplayType).Exists(component => component.IsOfferInFocus(offer, onReleased));

    private List<Offer> GetOffersForComponent(IPromotionComponent component)
    {
        List<Offer> kept = [];
        foreach (Offer offer in activeOffers.ToArray())
        {
            offer.UpdateOfferPriority();
            offer.UpdateDisplayConfigs(component.DisplayType);
            if (offer.GetDisplay(component.DisplayType) == null) continue;
            if (offer.IsVisible && offer.IsReady && component.OfferMeetsRequirementsToShow(offer)) kept.Add(offer);
            if (kept.Count == component.NumberOfDisplays) return kept;
        }
        OfferPriorityComparer.Sort(kept);
        return kept;
    }

    private List<IPromotionComponent> GetComponentsWithDisplayTypesOfOffer(Offer offer)
    {
        offer.UpdateDisplayConfigs(null);
        return [.. (offer.Displays ?? []).SelectMany(display => ComponentsOf(display.DisplayType))];
    }

    private List<IPromotionComponent> ComponentsOf(DisplayType type) => components.FindAll(component => component.DisplayType == type);
}
