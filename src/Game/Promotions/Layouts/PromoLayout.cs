using Engine.Interface;
using Game.Localization;
using Game.Promotions.Offers;
using Game.UI.Popups;

namespace Game.Promotions.Layouts;

/// <summary>Fills copies of layouts.</summary>
public static class PromoLayout
{
    /// <summary>
    /// Whether a template is the layout of an offer, for a part of a screen. One with popups or places for offers of its own might cover the
    /// screen, or hold itself.
    /// </summary>
    public static bool IsPart(SceneObject layout) =>
        layout.Transform is UIRect &&
        (layout.GetComponentInChildren<IOfferDependent>(true) != null || layout.GetComponentInChildren<PromoSetComponent>(true) != null || IsPoster(layout)) &&
        layout.GetComponentInChildren<Popup>(true) == null && layout.GetComponentInChildren<IPromotionComponent>(true) == null;

    /// <summary>Makes a layout show an offer, with buttons that act on behalf of a component.</summary>
    public static void ShowOffer(SceneObject layout, Offer offer, IPromotionComponent component)
    {
        layout.GetComponentInChildren<PromoSetComponent>(true)?.ProcessPromoSet(offer.GetDisplaySetsInformation(component.DisplayType));
        foreach (ActionComponent button in layout.GetComponentsInChildren<ActionComponent>(true)) button.SetPromotionComponent(component);
        foreach (IOfferDependent part in layout.GetComponentsInChildren<IOfferDependent>(true)) part.SetOffer(offer);
    }

    /// <summary>Makes the parts of a card show one of the products that a transaction gives. Its picture is the asset of the product's name.</summary>
    public static void ShowProduct(IEnumerable<IReloadableComponent> parts, string productId, string transactionId)
    {
        foreach (IReloadableComponent part in parts)
        {
            if (part is IProductComponent text)
            {
                text.SetProductId(productId);
                text.SetTransactionId(transactionId);
            }
            else if (part is AssetComponent picture) picture.SetAssetName(productId);
            else continue;
            part.ReloadComponent();
        }
    }

    /// <summary>Nothing but pictures and texts, with nothing to fill in.</summary>
    private static bool IsPoster(SceneObject layout) => layout.GetComponentsInChildren<Component>(true)
        .TrueForAll(static part => part is LocalizedText || part.GetType().Assembly == typeof(Label).Assembly);
}
