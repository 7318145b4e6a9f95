/*
 * Holds one current offer and lets its display on screen only when nothing is shown, cycling is
 * allowed and the layout delegate agrees. A display that arrives too early stays built and waits
 * until Cycle, at the end of the cooldown, or Refresh requests it again. Closing drops the offer
 * and picks the next, whose layout is thereby loaded ahead.
 */
using System.Numerics;
using Game.Promotions.Offers;
using static Game.Promotions.PromoAnalytics;

namespace Game.Promotions.Displays;

/// <summary>Shows its offers one after the other, each once, with a cooldown between them that outlasts the run. Triggered offers skip it.</summary>
public class SingleDisplayComponent : PromotionComponent
{
    private Routine cooldown;
    private bool hasCooledDown;

    public override int NumberOfDisplays => -1;

    private bool CanCycle => hasCooledDown || CurrentOffer?.IsTriggered == true;

    public override bool OfferMeetsRequirementsToShow(Offer offer) => offer?.IsAutoDisplay(DisplayType) == true;

    public override void OnRegister(List<Offer> offers)
    {
        base.OnRegister(offers);
        LoadCyclingState();
        GetNextOffer();
    }

    public override void Refresh()
    {
        // Components of one family share the stored time, so another may have begun a cooldown
        // since.
        if (ShowsAutoDisplays) LoadCyclingState();
        base.Refresh();
    }

    /// <summary>It comes at once if it is triggered, and otherwise when the next cooldown has ended.</summary>
    public override bool ShowOffer(Offer offer)
    {
        StopRoutine(cooldown);
        hasCooledDown = false;
        if (!OffersOfType.Contains(offer)) OffersOfType.Add(offer);
        if (!IsShowingDisplay) RequestDisplay(CurrentOffer = offer);
        return true;
    }

    public override void CloseDisplay()
    {
        Offer offer = CurrentOffer;
        if (IsShowingDisplay) Manager.RemoveDisplay(CurrentDisplayObject);
        // Cleared before Drop, which spares the current display and destroys any other.
        CurrentDisplayObject = null;
        if (ShowsAutoDisplays)
        {
            StoredState = $"{Now}";
            hasCooledDown = false;
            Restart(ref cooldown, AutoCooldownSeconds, Cycle);
        }
        if (offer == null) return;

        // Leaves the list before MarkAsShown publishes events, since their handlers may already
        // choose a new current offer, which GetNextOffer then keeps.
        Drop(offer);
        MarkAsShown(offer);
        offer.ActivatePopUpTriggerAndDeactivateDismissTrigger();
        GetNextOffer();
        LayoutDelegate.RefreshPromotionComponents();
    }

    protected override void OnDisable() => CloseDisplay();

    protected override void OnListed(Offer offer, bool isNew)
    {
        if (isNew && offer.IsTriggered && !IsShowingDisplay)
        {
            StopRoutine(cooldown);
            Cycle();
        }
        else base.OnListed(offer, isNew);
    }

    protected override void GetNextOffer()
    {
        if (CurrentOffer != null) return;
        CurrentOfferIndex = 0;
        RequestDisplay(CurrentOffer);
    }

    protected override void AddDisplayToScene(SceneObject display, Offer offer)
    {
        if (IsShowingDisplay || !CanCycle || !Show(display)) return;
        DisplayGenerationType = offer.Config.IsAuto ? DisplayGenerationType.Auto : DisplayGenerationType.Manual;
        ReportImpression(offer);
    }

    private void LoadCyclingState()
    {
        if (!ShowsAutoDisplays) hasCooledDown = false;
        else if (CooldownLeft is > 0 and long seconds) Restart(ref cooldown, seconds, Cycle);
        else hasCooledDown = true;
    }

    private void Cycle()
    {
        hasCooledDown = true;
        if (IsShowingDisplay) return;
        // GetNextOffer does nothing while there is a current offer, so this makes it choose again
        // from the top of the list.
        CurrentOffer = null;
        GetNextOffer();
    }
}

/// <summary>Gives each display the exit button, at its top right corner.</summary>
public class DefaultSingleDisplayManager : PromotionComponentManager
{
    public override void ShowDisplay(SceneObject display)
    {
        // Added while the display is still inactive, and as its child, so that it is destroyed
        // with it.
        AddExitButton(display.Transform, Vector2.One, Component.OnExitButtonPress);
        base.ShowDisplay(display);
    }
}
