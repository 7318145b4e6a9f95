using Game.Promotions.Offers;

namespace Game.Promotions;

/// <summary>A place on the screen that shows the offers' displays of one type: a popup, a badge, the shop's list.</summary>
public interface IPromotionComponent
{
    /// <summary>How the display on screen came there.</summary>
    PromoAnalytics.DisplayGenerationType DisplayGenerationType { get; }

    DisplayType DisplayType { get; }

    /// <summary>Whether it shows displays without being asked.</summary>
    bool ShowsAutoDisplays { get; }

    /// <summary>The most offers that it takes, or -1 for all.</summary>
    int NumberOfDisplays { get; }

    bool IsShowingDisplay { get; }

    bool ShouldSendAnalyticsEvents { get; }

    /// <param name="offers">The active, visible and ready offers that it may show, the most important first. It may keep the list.</param>
    void OnRegister(List<Offer> offers);

    /// <summary>An offer may be shown, for the first time or again.</summary>
    /// <param name="offers">As for <see cref="OnRegister"/>.</param>
    void OnOfferIsReady(Offer offer, List<Offer> offers);

    /// <summary>An offer must no longer be shown.</summary>
    void OnOfferDeactivated(Offer offer);

    bool OfferMeetsRequirementsToShow(Offer offer);

    /// <summary>Whether an offer that has ended is to stay as long as the player looks at it. Who says so calls back when that is over.</summary>
    bool IsOfferInFocus(Offer offer, Action onReleased);

    /// <summary>Shows an offer that the player has asked for, or answers false.</summary>
    bool ShowOffer(Offer offer);
}
