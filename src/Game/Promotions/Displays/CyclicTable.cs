/*
 * Runs a carousel of offers. A turn moves the index, requests the current offer and its
 * neighbours, and marks the page left as shown; AddDisplayToScene then has the
 * DefaultCyclicTableManager switch the pages. One timer serves both the cooldown of a closed table
 * and the turning of an open one. The flag mayTurn is the permission to show a display, given by a
 * finished cooldown, the timer, an arrow or ShowOffer.
 */
using Game.Promotions.Offers;
using static Game.Promotions.PromoAnalytics;

namespace Game.Promotions.Displays;

/// <summary>The side from which a page comes in.</summary>
public enum DisplayDirection { FromTop = 0, FromBottom = 10, FromLeft = 20, FromRight = 30 }

/// <summary>
/// A carousel of two or more offers, paged with arrows or by itself. If it shows automatic displays it also opens by itself, once per
/// cooldown. A page that has been left counts as shown.
/// </summary>
public class CyclicTable : PromotionComponent
{
    /// <summary>Between the pages that turn by themselves; 0 for none.</summary>
    [Field] private int secondsForOfferCycling;

    [Field] private DisplayDirection previousDisplayDirection = DisplayDirection.FromLeft;
    [Field] private DisplayDirection nextDisplayDirection = DisplayDirection.FromRight;

    private Routine timer;
    private DisplayDirection currentDirection;
    private bool mayTurn;

    public override int NumberOfDisplays => -1;

    private DefaultCyclicTableManager Table => (DefaultCyclicTableManager)Manager;

    /// <summary>
    /// A triggered offer can do without mayTurn, but not without IsAllowedToShow.
    /// </summary>
    private bool CanShow => (ShowsAutoDisplays || secondsForOfferCycling > 0) && (mayTurn || CurrentOffer?.IsTriggered == true) && IsAllowedToShow;

    /// <summary>The first offer that is yet to be shown without being asked for.</summary>
    private Offer NextAutoOffer => ShowsAutoDisplays ? OffersOfType.Find(offer => offer.IsAutoDisplay(DisplayType)) : null;

    public override void OnRegister(List<Offer> offers)
    {
        base.OnRegister(offers);
        ScheduleAutoDisplay();
        GetNextOffer();
    }

    public override void OnOfferDeactivated(Offer offer)
    {
        // Must come before Drop, because CloseDisplay does nothing without a current offer.
        if (offer == CurrentOffer) CloseDisplay();
        Drop(offer);
        ShowPosition();
    }

    public override void Refresh()
    {
        // On an open table the timer counts towards the next page, and scheduling would disturb it
        // and mayTurn.
        if (IsShowingDisplay) return;
        ScheduleAutoDisplay();
        RequestSurroundingOffersAssets();
    }

    public override bool ShowOffer(Offer offer)
    {
        DisplayGenerationType = DisplayGenerationType.Manual;
        if (!OffersOfType.Contains(offer)) return false;
        StopRoutine(timer);
        (CurrentOffer, mayTurn) = (offer, true);
        RequestSurroundingOffersAssets();
        return true;
    }

    public void ShowNextOffer() => TurnByHand(1);

    public void ShowPreviousOffer() => TurnByHand(-1);

    public override void CloseDisplay()
    {
        if (CurrentOffer is not { } offer || !IsShowingDisplay) return;
        StopRoutine(timer);
        Table.RemoveDisplay(CurrentDisplayObject);
        (CurrentOffer, CurrentDisplayObject) = (null, null);
        // The time is stored and the offer marked before scheduling, which asks for the next
        // automatic offer and the cooldown that is left.
        StoredState = $"{Now}";
        MarkAsShown(offer);
        ScheduleAutoDisplay();
        // A triggered offer does not wait. As CurrentOffer is null by now, GetNextOffer selects it
        // instead of turning a page.
        if (NextAutoOffer?.IsTriggered == true) GetNextOffer();
    }

    protected override void OnListed(Offer offer, bool isNew)
    {
        // An open table keeps its page and only requests the newcomer; ShowPosition below adds its
        // dot.
        if (IsShowingDisplay) RequestDisplay(offer);
        else
        {
            CurrentOffer ??= NextAutoOffer ?? OffersOfType[0];
            Refresh();
        }
        ShowPosition();
    }

    protected override void GetNextOffer()
    {
        if (CurrentOffer != null) Turn(1);
        else
        {
            CurrentOffer = NextAutoOffer ?? OffersOfType.FirstOrDefault();
            RequestSurroundingOffersAssets();
        }
    }

    protected override void AddDisplayToScene(SceneObject display, Offer offer)
    {
        // Switching to the display already on screen would slide it out and then deactivate it.
        if (display == CurrentDisplayObject || !CanShow) return;
        Table.SwitchDisplay(CurrentDisplayObject, display, currentDirection);
        CurrentDisplayObject = display;
        ShowPosition();
        ReportImpression(offer);

        StopRoutine(timer);
        if (secondsForOfferCycling <= 0) return;
        // This page has used up the permission, so an untriggered one has to wait for the timer,
        // an arrow or ShowOffer.
        mayTurn = false;
        Restart(ref timer, secondsForOfferCycling, Cycle);
    }

    /// <summary>
    /// With 40 seconds of cooldown left, mayTurn is false and Cycle follows in 40 seconds. A
    /// triggered offer counts as having none left and may show now; without any offer nothing is
    /// scheduled.
    /// </summary>
    private void ScheduleAutoDisplay()
    {
        Offer next = NextAutoOffer;
        long cooldownLeft = next is { IsTriggered: false } ? CooldownLeft : 0;
        mayTurn = next != null && cooldownLeft <= 0;
        if (cooldownLeft > 0) Restart(ref timer, cooldownLeft, Cycle);
    }

    private void Cycle()
    {
        mayTurn = true;
        // A closed table with an offer selected needs only a new request, now that mayTurn is set;
        // turning would skip that offer.
        if (CurrentOffer != null && !IsShowingDisplay) RequestSurroundingOffersAssets();
        else GetNextOffer();
    }

    private void TurnByHand(int pages)
    {
        if (CurrentOffer == null) return;
        (mayTurn, DisplayGenerationType) = (true, DisplayGenerationType.Cycle);
        Turn(pages);
        ReportClick(InteractionType.Cycle);
    }

    private void Turn(int pages)
    {
        Offer left = CurrentOffer;
        // Set before the requests, since AddDisplayToScene reads it and a layout may arrive at
        // once.
        currentDirection = pages > 0 ? nextDisplayDirection : previousDisplayDirection;
        CurrentOfferIndex += pages;
        RequestSurroundingOffersAssets();
        MarkAsShown(left);
    }

    private void RequestSurroundingOffersAssets()
    {
        int count = OffersOfType.Count, index = CurrentOfferIndex;
        if (index < 0 || count < 2) return;
        // The ends wrap round: of 4 offers, index 0 has the neighbours 3 and 1. With 2 offers both
        // neighbours are the same, hence Distinct.
        Offer[] around = [CurrentOffer, OffersOfType[(index + count - 1) % count], OffersOfType[(index + 1) % count]];
        foreach (Offer offer in around.Distinct()) RequestDisplay(offer);
    }

    private void ShowPosition() => Table.ShowPosition(CurrentOfferIndex, IsShowingDisplay ? OffersOfType.Count : 0);
}
