using System.Collections;
using Game.Promotions.Offers;

namespace Game.Promotions.Displays;

/// <summary>Shows its offers in turn, each for one cooldown, round and round. It remembers where it was from one run to the next.</summary>
public class AutoRotatingDisplaysComponent : PromotionComponent
{
    private Routine timer, change;

    /// <summary>Whose display is on screen. It may have left the list, and be on its way out.</summary>
    private Offer shownOffer;

    public override int NumberOfDisplays => -1;

    /// <summary>With something remembered, the first display waits for its turn; a single offer's never comes.</summary>
    public override void OnRegister(List<Offer> offers)
    {
        base.OnRegister(offers);
        Resume(SelectStoredOffer());
    }

    public override void OnOfferDeactivated(Offer offer)
    {
        int index = OffersOfType.IndexOf(offer);
        if (index < 0) return;
        bool wasCurrent = offer == CurrentOffer;
        Drop(offer);
        if (wasCurrent || OffersOfType.Count <= 1) StopRoutine(timer);
        if (!wasCurrent) return;
        CurrentOfferIndex = index - 1; // so that the one that has taken its place comes next
        Rotate();
    }

    public override void CloseDisplay()
    {
        if (!IsShowingDisplay) return;
        Manager.RemoveDisplay(CurrentDisplayObject);
        Destroy(CurrentDisplayObject);
        CurrentDisplayObject = null;
        Forget(shownOffer);
        shownOffer.SetShown(DisplayType, true);
        if (AutoCooldownSeconds > 0) StoredState = $"{shownOffer.Config.OfferId}@{Now}";
        OnClosed(shownOffer);
        ReleaseFocus();
    }

    /// <param name="lastChange">When the remembered display went, if one is remembered.</param>
    protected virtual void Resume(long? lastChange)
    {
        if (lastChange is { } time) ScheduleOfferCycling(LeftOfCooldown(time));
        else Rotate();
    }

    protected virtual void OnClosed(Offer offer) { }

    protected override void OnListed(Offer offer, bool isNew)
    {
        if (CurrentOffer == null || isNew && OffersOfType.Count == 2) Rotate();
    }

    protected override void OnLayoutMissing(Offer offer) => OnOfferDeactivated(offer);

    protected override void GetNextOffer() => CurrentOfferIndex++;

    protected override void AddDisplayToScene(SceneObject display, Offer offer)
    {
        if (IsShowingDisplay || !Show(display)) return;
        shownOffer = offer;
        ReportImpression(offer);
        ScheduleOfferCycling(AutoCooldownSeconds);
    }

    /// <summary>Lets the display on screen make its exit, and brings the next.</summary>
    protected void Rotate()
    {
        StopRoutine(change);
        change = StartRoutine(Change());

        IEnumerator Change()
        {
            if (IsShowingDisplay) yield return ((DefaultAutoRotatingDisplaysManager)Manager).PlayExit(CurrentDisplayObject);
            CloseDisplay();
            GetNextOffer();
            RequestDisplay(CurrentOffer);
        }
    }

    /// <summary>Selects the offer before the remembered one, so that the next step leads to that.</summary>
    private long? SelectStoredOffer()
    {
        if (AutoCooldownSeconds == 0 || OffersOfType.Count == 0) return null;
        if (StoredState?.Split('@') is not [string offerId, string time] || !long.TryParse(time, out long lastChange)) return null;
        int index = OffersOfType.FindIndex(offer => offer.Config.OfferId == offerId);
        CurrentOfferIndex = index < 0 ? 0 : index - 1;
        return lastChange;
    }

    private void ScheduleOfferCycling(long seconds)
    {
        if (OffersOfType.Count > 1) Restart(ref timer, seconds > 0 ? seconds : AutoCooldownSeconds, Rotate);
    }
}
