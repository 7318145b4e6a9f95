using Game.Promotions.Offers;

namespace Game.Promotions.Layouts;

/// <summary>Has the parts at and below it show what an action of the offer sells, so that a layout need not repeat the transaction.</summary>
public sealed class OfferedProduct : Behaviour, IOfferDependent
{
    [Field] private string actionId = "Buy";

    /// <summary>Nothing for parts that speak of the whole transaction, such as its name and its price.</summary>
    [Field] private string productId = "";

    public string ProductId => productId;

    public bool SetOffer(Offer offer)
    {
        if (offer != null && offer.Config.GetAction(actionId, out ActionConfig sale))
        {
            PromoLayout.ShowProduct(GetComponentsInChildren<IReloadableComponent>(true), productId, sale.Parameter);
        }
        return offer != null;
    }
}
