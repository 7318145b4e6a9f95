using System.Collections;
using Game.Economy;
using Game.Promotions.Offers;
using Game.States;
using Game.UI.Popups;
using Game.Variables;
using static Game.Promotions.PromoAnalytics;

namespace Game.Promotions.Displays;

/// <summary>
/// Shows offers as popups, one at a time, with a cooldown between those that nobody asked for. Triggered offers skip it.
/// However a popup ends, or fails to come, that is the exit of its state; so whoever waits for it is always told.
/// </summary>
public sealed class KRXSingleDisplayComponent : PromotionComponent
{
    /// <summary>It needs requirements, so that it waits for its turn instead of being forgotten.</summary>
    [Field] private StateIdentifier promoPopupIdentifier;

    /// <summary>Whether the screen is ready for a popup.</summary>
    [Field] private BoolVariable canShowPromoPopup;

    /// <summary>Where offers take turns with other popups. One that is refused stays unseen, and comes on a later visit.</summary>
    [Field(Optional = true)] private PopupPace pace;

    [Field] private PromoTransactionContext promoTransactionContext;
    [Field] private TransactionContext popupTransactionContext;

    /// <summary>The offers whose popups have followed upon each other. None comes twice, or the player might never see the screen again.</summary>
    private readonly HashSet<Offer> shownInARow = [];

    private Routine cooldown, opening;
    private long cycleEndTimestamp = PromoClock.None;
    private bool wasDisabled, hasCooledDown;
    private Offer askedFor;

    /// <summary>There is nothing more to show for now: the screen may go on with its own popups.</summary>
    public event Action OnAllCurrentPromosShown;

    public override int NumberOfDisplays => -1;

    private bool IsCoolingDown => cycleEndTimestamp != PromoClock.None;
    private bool IsBusy => promoPopupIdentifier.IsOpen || promoPopupIdentifier.IsQueued;
    private bool IsNextDueAtOnce => OffersOfType is [{ } next, ..] && (next.IsTriggered || next == askedFor);

    public override bool OfferMeetsRequirementsToShow(Offer offer) =>
        offer?.IsAutoDisplay(DisplayType) == true && IsAllowedToShow && !shownInARow.Contains(offer);

    public override void OnRegister(List<Offer> offers)
    {
        base.OnRegister(offers);
        long left = wasDisabled && IsCoolingDown && long.TryParse(StoredState, out long end) ? LeftOfCooldown(end - AutoCooldownSeconds) : 0;
        if (left > 0) CoolDown(left);
        else StopCooldown();
        OpenWhenAllowed(mayOpen: left <= 0 && (ShowsAutoDisplays || !wasDisabled));
    }

    public override void OnOfferDeactivated(Offer offer)
    {
        if (offer == CurrentOffer && IsShowingDisplay) CloseDisplay();
        else base.OnOfferDeactivated(offer);
    }

    public override bool ShowOffer(Offer offer)
    {
        if (offer == CurrentOffer) return true;
        DisplayGenerationType = DisplayGenerationType.Manual;
        StopCooldown();
        offer.SetShown(DisplayType, false);
        OffersOfType.Remove(offer);
        OffersOfType.Insert(0, offer);
        if (promoPopupIdentifier.IsOpen) askedFor = offer;
        else EnterStateMachine();
        return true;
    }

    public override void CloseDisplay() => promoPopupIdentifier.Exit();

    protected override void Activate()
    {
        promoPopupIdentifier.OnStateEnterEvent += GetNextOffer;
        KRXPurchaseCompleteSettings.Instance.OnShopTransactionCompletedEvent += CloseDisplay;
        StateMachine.SubscribeToStateExit(promoPopupIdentifier, OnPopupClosed);
        base.Activate();
    }

    protected override void OnDisable()
    {
        promoPopupIdentifier.OnStateEnterEvent -= GetNextOffer;
        KRXPurchaseCompleteSettings.Instance.OnShopTransactionCompletedEvent -= CloseDisplay;
        if (promoPopupIdentifier.IsQueued) promoPopupIdentifier.Dequeue();
        Destroy(CurrentDisplayObject);
        if (promoPopupIdentifier.IsOpen) CloseDisplay();
        else Finish();
        StateMachine.UnsubscribeToStateExit(promoPopupIdentifier, OnPopupClosed);
        if (ShowsAutoDisplays) StoredState = $"{cycleEndTimestamp}";
        wasDisabled = true;
    }

    protected override void OnListed(Offer offer, bool isNew)
    {
        if (CurrentOffer == null && (!IsCoolingDown || isNew && offer.IsTriggered)) OpenWhenAllowed();
    }

    /// <summary>Only while the popup's state is open.</summary>
    protected override void GetNextOffer()
    {
        (CurrentOfferIndex, askedFor) = (0, null);
        if (CurrentOffer != null) RequestDisplay(CurrentOffer);
        else CloseDisplay();
    }

    protected override void OnLayoutMissing(Offer offer) => CloseDisplay();

    /// <summary>A popup of another place would close that one's state, and leave this one's open.</summary>
    protected override bool Accepts(SceneObject layout) =>
        layout.GetComponentInChildren<PromoPopup>(true) is { } popup && popup.StateIdentifier == promoPopupIdentifier;

    protected override void AddDisplayToScene(SceneObject display, Offer offer) => WhenFilled(display, offer, () =>
    {
        DisplayGenerationType = offer.Config.IsAuto ? DisplayGenerationType.Auto : DisplayGenerationType.Manual;
        if (Show(display)) ReportImpression(offer);
        else CloseDisplay();
    });

    private void OpenWhenAllowed(bool mayOpen = true)
    {
        KRXShopSettings.Instance.OfferPopup = promoPopupIdentifier;
        StopRoutine(opening);
        opening = StartRoutine(Open());

        IEnumerator Open()
        {
            while (!canShowPromoPopup.Value) yield return null;
            if (IsBusy) yield break; // its exit will tell
            if (!mayOpen || OffersOfType.Count == 0 || !IsAllowedToShow || !TryTakeTurn()) Finish();
            else
            {
                StopCooldown();
                EnterStateMachine();
            }
        }
    }

    private bool TryTakeTurn() => pace == null || pace.TryTakeTurn() || IsNextDueAtOnce || hasCooledDown;

    private void EnterStateMachine()
    {
        KRXShopSettings.Instance.OfferPopup = promoPopupIdentifier;
        promoTransactionContext.Value = popupTransactionContext;
        promoPopupIdentifier.Enter();
    }

    private void OnPopupClosed()
    {
        promoPopupIdentifier.SetStateSceneObject(null); // the popup fades out by itself, and leaves the state to the next
        if (ShowsAutoDisplays) CoolDown(AutoCooldownSeconds);
        if (CurrentOffer is { } offer)
        {
            shownInARow.Add(offer);
            Drop(offer);
            CurrentDisplayObject = null;
            offer.UnloadOfferLayoutForDisplay(DisplayType);
            MarkAsShown(offer);
            offer.ActivatePopUpTriggerAndDeactivateDismissTrigger();
        }
        if (IsNextDueAtOnce && !IsDisabling) CoolDown(0);
        else if (!IsBusy) Finish();
    }

    private void Finish()
    {
        shownInARow.Clear();
        KRXShopSettings.Instance.OfferPopup = null;
        Guard.CallEach(OnAllCurrentPromosShown);
    }

    private void CoolDown(long seconds)
    {
        cycleEndTimestamp = Now + seconds;
        Restart(ref cooldown, seconds, () =>
        {
            cycleEndTimestamp = PromoClock.None;
            hasCooledDown |= seconds > 0;
            if (seconds == 0 || OffersOfType.Count > 0 && canShowPromoPopup.Value) OpenWhenAllowed();
        });
    }

    private void StopCooldown()
    {
        StopRoutine(cooldown);
        cycleEndTimestamp = PromoClock.None;
    }
}

/// <summary>Gives each popup the button that closes it.</summary>
public sealed class KRXSingleDisplayComponentManager : PromotionComponentManager
{
    public override void ShowDisplay(SceneObject display)
    {
        PromoPopup popup = display.GetComponentInChildren<PromoPopup>(true);
        AddExitButton(popup.ExitButtonParent, new(0.5f), popup.ClosePopup);
        base.ShowDisplay(display);
    }
}
