using System.Collections;
using Engine.Content;
using Game.Promotions.Delegates;
using Game.Promotions.Layouts;
using Game.Promotions.Offers;
using static Game.Promotions.PromoAnalytics;

namespace Game.Promotions.Displays;

/// <summary>
/// Shows offers at one place of the screen while it is active. It chooses among its offers, loads their layouts and fills copies of
/// them; the <see cref="PromotionComponentManager"/> beside it puts those on screen.
/// </summary>
public abstract class PromotionComponent : Behaviour, IPromotionComponent
{
    /// <summary>After so many seconds a display comes on screen with whatever it has.</summary>
    private const float LongestWaitForParts = 3;

    [Field] private DisplayType displayType = new();
    [Field] private string promotionComponentName = "";

    /// <summary>Components of one family share their cooldown.</summary>
    [Field] private string promotionComponentFamily = "";

    [Field] private int numberOfDisplays = -1;
    [Field] private uint autoCooldownSeconds;
    [Field] private bool showsAutoDisplays;
    [Field] private TernaryBoolean sendAnalyticsEvents = TernaryBoolean.Yes;
    [Field] private TernaryBoolean keepInFocusIfDeactivatedWhileOnFocus = TernaryBoolean.No;
    [Field(Optional = true)] private SceneObject exitButtonPrefab;

    private readonly Dictionary<Offer, SceneObject> builtDisplays = [];
    private readonly HashSet<Offer> unshowable = [];
    private Transform backstage;
    private Action onFocusReleased;

    public DisplayType DisplayType => displayType;
    public DisplayGenerationType DisplayGenerationType { get; protected set; }
    public bool ShowsAutoDisplays => showsAutoDisplays;
    public virtual int NumberOfDisplays => numberOfDisplays;
    public SceneObject ExitButtonPrefab => exitButtonPrefab;

    /// <summary>The offer that is on screen, or on its way there.</summary>
    public Offer CurrentOffer { get; protected set; }

    public bool IsShowingDisplay => CurrentDisplayObject != null;

    public bool ShouldSendAnalyticsEvents => PromotionDisplay.IsOn(CurrentDisplay?.SendAnalyticsEvents ?? default, sendAnalyticsEvents);

    protected static ILayoutDelegate LayoutDelegate => PromoManager.Instance.LayoutDelegate;
    protected static long Now => PromoManager.Instance.CurrentTimestamp;

    /// <summary>The offers that it may show, the most important first.</summary>
    protected List<Offer> OffersOfType { get; private set; } = [];

    protected SceneObject CurrentDisplayObject { get; set; }
    protected uint AutoCooldownSeconds => autoCooldownSeconds;
    protected bool IsDisabling { get; private set; }
    protected bool IsAllowedToShow => LayoutDelegate.CanShowPromotionDisplayForComponent(this);
    protected PromotionComponentManager Manager => GetComponent<PromotionComponentManager>();

    /// <summary>-1 without a current offer. Set to -1 it selects the last offer, and past the end the first.</summary>
    protected int CurrentOfferIndex
    {
        get => OffersOfType.IndexOf(CurrentOffer);
        set => CurrentOffer = OffersOfType.Count == 0 ? null : OffersOfType[value < 0 ? ^1 : value < OffersOfType.Count ? value : 0];
    }

    /// <summary>What it, or its family, keeps from one run to the next; nothing at first.</summary>
    protected string StoredState
    {
        get => PromoManager.Instance.LoadFromPromoSystemDomain(StorageKey, out string stored) ? stored : null;
        set => PromoManager.Instance.SaveInPromoSystemDomain(StorageKey, value);
    }

    /// <summary>What is left of the cooldown, where the stored state is the time at which it began.</summary>
    protected long CooldownLeft => long.TryParse(StoredState, out long began) ? LeftOfCooldown(began) : 0;

    private PromotionDisplay CurrentDisplay => CurrentOffer?.GetDisplay(displayType);
    private string StorageKey => promotionComponentFamily != "" ? promotionComponentFamily : promotionComponentName;

    public virtual bool OfferMeetsRequirementsToShow(Offer offer) => offer?.GetDisplay(displayType) != null;

    public virtual void OnRegister(List<Offer> offers) => OffersOfType = offers;

    public void OnOfferIsReady(Offer offer, List<Offer> offers)
    {
        if (!offers.Contains(offer)) return;
        bool isNew = !OffersOfType.Contains(offer);
        // One that it was asked to show, or is showing, stays even if it would not be chosen now.
        if (OffersOfType.Contains(CurrentOffer) && !offers.Contains(CurrentOffer)) offers.Insert(0, CurrentOffer);
        OffersOfType = offers;
        OnListed(offer, isNew);
    }

    public virtual void OnOfferDeactivated(Offer offer)
    {
        if (offer == CurrentOffer && IsShowingDisplay) CloseDisplay();
        bool wasCurrent = offer == CurrentOffer;
        Drop(offer);
        if (wasCurrent) GetNextOffer();
    }

    public bool IsOfferInFocus(Offer offer, Action onReleased)
    {
        if (offer != CurrentOffer || !IsShowingDisplay) return false;
        if (!PromotionDisplay.IsOn(CurrentDisplay?.KeepInFocusIfDeactivatedWhileOnFocus ?? default, keepInFocusIfDeactivatedWhileOnFocus)) return false;
        onFocusReleased += onReleased;
        return true;
    }

    /// <summary>Agrees, and shows nothing.</summary>
    public virtual bool ShowOffer(Offer offer) => true;

    /// <summary>Another component has closed its display: one that had to wait for that may come now.</summary>
    public virtual void Refresh()
    {
        if (!IsShowingDisplay && IsAllowedToShow) RequestDisplay(CurrentOffer);
    }

    /// <summary>Takes the display off the screen, as one that the player has seen.</summary>
    public abstract void CloseDisplay();

    /// <summary>The player has pressed the button that closes the display.</summary>
    public void OnExitButtonPress()
    {
        ReportClick(InteractionType.Close);
        CloseDisplay();
    }

    protected override void Activate()
    {
        DisplayGenerationType = DisplayGenerationType.Auto;
        PromoManager.Instance?.RegisterDisplayComponent(this);
    }

    protected sealed override void Deactivate()
    {
        if (PromoManager.Instance == null) return;
        PromoManager.Instance.UnregisterDisplayComponent(this);
        IsDisabling = true;
        StopAllRoutines();
        OnDisable();
        foreach (SceneObject display in builtDisplays.Values) Destroy(display);
        builtDisplays.Clear();
        unshowable.Clear();
        (OffersOfType, CurrentOffer, CurrentDisplayObject) = ([], null, null);
        IsDisabling = false;
        ReleaseFocus();
    }

    protected virtual void OnDisable()
    {
        if (IsShowingDisplay) CloseDisplay();
    }

    /// <summary>An offer has been handed over, and stands in <see cref="OffersOfType"/>.</summary>
    /// <param name="isNew">False if it stood there before: offers are announced again whenever they may pop up again.</param>
    protected virtual void OnListed(Offer offer, bool isNew)
    {
        if (CurrentOffer == null) GetNextOffer();
        else RequestDisplay(offer);
    }

    /// <summary>Chooses the offer to show next.</summary>
    protected abstract void GetNextOffer();

    /// <summary>A filled copy of an offer's layout is at hand. It is inactive until a manager has placed it.</summary>
    protected abstract void AddDisplayToScene(SceneObject display, Offer offer);

    /// <summary>Whether the layout of an offer is made into a display when it comes. Others are only loaded ahead.</summary>
    protected virtual bool WantsDisplayOf(Offer offer) => offer == CurrentOffer;

    /// <summary>An offer cannot be shown here. By itself, this goes on to the next.</summary>
    protected virtual void OnLayoutMissing(Offer offer)
    {
        bool wasCurrent = offer == CurrentOffer;
        Drop(offer);
        if (wasCurrent) GetNextOffer();
    }

    /// <summary>Whether a layout is made for places like this.</summary>
    protected virtual bool Accepts(SceneObject layout) => PromoLayout.IsPart(layout);

    /// <summary>One that begins in the future was noted by a wrong clock, and counts as over.</summary>
    protected long LeftOfCooldown(long began) => began > Now ? 0 : began + autoCooldownSeconds - Now;

    /// <summary>Has <see cref="AddDisplayToScene"/> called, at once if there is nothing to load.</summary>
    protected void RequestDisplay(Offer offer)
    {
        if (IsDisabling || !OffersOfType.Contains(offer)) return;
        PromoDeliveryDelegate delivery = PromoManager.Instance.DeliveryDelegate;
        if (builtDisplays.ContainsKey(offer) || offer.GetDisplay(displayType)?.DisplayName is not { Length: > 0 } name) ReceivedSceneObject(null, offer);
        else delivery.LoadLayoutForOffer(offer.Config.CampaignId, offer.Config.OfferId, name, (layout, _) => ReceivedSceneObject(layout, offer));
    }

    /// <summary>Calls back once the pictures and texts of a display are there, unless its offer has gone meanwhile.</summary>
    protected void WhenFilled(SceneObject display, Offer offer, Action then)
    {
        StartRoutine(Wait(display.GetComponentsInChildren<IReloadableComponent>(true)));

        IEnumerator Wait(List<IReloadableComponent> parts)
        {
            double end = Clock.Seconds + LongestWaitForParts;
            do yield return null;
            while (Clock.Seconds < end && parts.Exists(static part => !part.IsReady));
            if (offer == CurrentOffer && builtDisplays.GetValueOrDefault(offer) == display && !IsShowingDisplay) then();
        }
    }

    /// <summary>Has the manager put a display on screen as the one that is shown.</summary>
    protected bool Show(SceneObject display)
    {
        if (!IsAllowedToShow) return false;
        CurrentDisplayObject = display;
        Manager.ShowDisplay(display);
        return true;
    }

    protected void ReportImpression(Offer offer)
    {
        if (!ShouldSendAnalyticsEvents) return;
        offer.EnableDismissTrigger();
        SendImpressionEvent(offer.Config, displayType.GetDisplayName(), DisplayGenerationType);
    }

    protected void ReportClick(InteractionType interaction)
    {
        if (CurrentOffer == null || !ShouldSendAnalyticsEvents) return;
        SendClickEvent(interaction, CurrentOffer.Config, displayType.GetDisplayName(), DisplayGenerationType);
    }

    /// <summary>Publishes events, upon which any offer may come or go: be done with the old display first.</summary>
    protected void MarkAsShown(Offer offer)
    {
        offer.SetShown(displayType, true);
        PromoSystem.Instance.HideOfferDisplayForNotShownDisplays(offer, this);
        offer.SendGotDismissedEvents(displayType);
        ReleaseFocus();
    }

    /// <summary>Lets an offer end that was only staying because the player looked at it.</summary>
    protected void ReleaseFocus()
    {
        Action waiting = onFocusReleased;
        onFocusReleased = null;
        Guard.CallEach(waiting);
    }

    /// <summary>Takes an offer off the list. Its display goes too, unless that is the one on screen.</summary>
    protected void Drop(Offer offer)
    {
        OffersOfType.Remove(offer);
        if (offer == CurrentOffer) CurrentOffer = null;
        Forget(offer);
    }

    /// <summary>The offer's next display will be a new one.</summary>
    protected void Forget(Offer offer)
    {
        if (builtDisplays.Remove(offer, out SceneObject display) && display != CurrentDisplayObject) Destroy(display);
    }

    /// <summary>Stops a timer that runs, and starts it anew. It counts real seconds.</summary>
    protected void Restart(ref Routine timer, float seconds, Action then)
    {
        StopRoutine(timer);
        timer = IsDisabling ? null : StartRoutine(Wait());

        IEnumerator Wait()
        {
            yield return new WaitRealSeconds(seconds);
            then();
        }
    }

    private void ReceivedSceneObject(SceneObject layout, Offer offer)
    {
        if (this == null || !OffersOfType.Contains(offer) || !WantsDisplayOf(offer)) return;
        if (layout != null && !builtDisplays.ContainsKey(offer) && !unshowable.Contains(offer)) Build(layout, offer);
        if (builtDisplays.TryGetValue(offer, out SceneObject display)) AddDisplayToScene(display, offer);
        else OnLayoutMissing(offer);
    }

    private void Build(SceneObject layout, Offer offer)
    {
        try
        {
            if (!Accepts(layout)) throw new ContentException("The layout is made for another place.");
            InstantiatePrefab(layout, offer);
        }
        catch (Exception fault)
        {
            Log.Error($"The offer {offer.Config.OfferName} cannot be shown as {layout.Name} in a {displayType.GetDisplayName()}. {fault}");
            Forget(offer);
            unshowable.Add(offer);
        }
    }

    /// <summary>The copy is made below an inactive object, so that none of it wakes before it knows its offer and its place.</summary>
    private void InstantiatePrefab(SceneObject layout, Offer offer)
    {
        if (backstage == null)
        {
            backstage = SceneObject.CreateWith<Transform>("Backstage", Transform).Transform;
            backstage.SceneObject.SetActive(false);
        }
        SceneObject display = builtDisplays[offer] = Instantiate(layout, backstage);
        PromoLayout.ShowOffer(display, offer, this);
        foreach (ReloadableComponent part in display.GetComponentsInChildren<ReloadableComponent>(true))
        {
            if (part.FillsItself && !part.IsReady) part.ReloadComponent();
        }
    }
}
