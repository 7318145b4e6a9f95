using Game.Promotions.Offers;

namespace Game.Promotions.Displays;

/// <summary>The map's badge. It is back at once with the offer that it showed last, and never comes without its picture.</summary>
public sealed class KRXAutoRotatingDisplaysComponent : AutoRotatingDisplaysComponent
{
    public override bool OfferMeetsRequirementsToShow(Offer offer) => base.OfferMeetsRequirementsToShow(offer) && IsAllowedToShow;

    protected override void Resume(long? lastChange) => Rotate();

    protected override void AddDisplayToScene(SceneObject display, Offer offer) => WhenFilled(display, offer, () => base.AddDisplayToScene(display, offer));

    protected override void OnClosed(Offer offer) => offer.UnloadOfferLayoutForDisplay(DisplayType);
}
