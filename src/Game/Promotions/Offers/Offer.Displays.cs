using System.Runtime.Serialization;

namespace Game.Promotions.Offers;

// What those who show an offer ask of it: its displays, what is left of its time, and how often its actions have succeeded.
public sealed partial class Offer
{
    [DataMember(Name = "IsAuto")] private bool isAuto;
    [DataMember(Name = "IsVisible")] private bool isVisible;
    [DataMember] private List<ActionInfo> actionInfos = [];

    /// <summary>One for each that is configured, or nothing.</summary>
    [DataMember] public List<PromotionDisplay> Displays { get; private set; }

    [DataMember] public int OfferPriority { get; private set; }

    /// <summary>Whether what it needs to be shown is at hand.</summary>
    public bool IsReady { get; private set; }

    public bool IsTriggered => Config.OfferType == OfferType.Triggered;

    public bool IsAuto
    {
        get
        {
            Config.ProcessDataAccess(nameof(OfferConfig.IsAuto));
            return isAuto = Config.IsAuto;
        }
    }

    /// <summary>Asking is what makes a change known: the offer then appears or goes at once.</summary>
    public bool IsVisible
    {
        get
        {
            Config.ProcessDataAccess(nameof(OfferConfig.IsVisible));
            if (isVisible == Config.IsVisible) return isVisible;
            isVisible = Config.IsVisible;
            if (isVisible) PromoSystem.Instance.ShowOfferDisplay(this);
            else PromoSystem.Instance.HideOfferDisplay(this);
            return isVisible;
        }
    }

    public PromotionDisplay GetDisplay(DisplayType type) => Displays?.Find(display => display.DisplayType == type);

    /// <summary>Whether it has a display of this type that is yet to open by itself.</summary>
    public bool IsAutoDisplay(DisplayType type) => GetDisplay(type) is { Shown: false } && (IsAuto || IsTriggered);

    public IReadOnlyDictionary<string, object> GetDisplaySetsInformation(DisplayType type) => FindDisplayConfig(type)?.SetsData;

    public void SetShown(DisplayType type, bool shown) => GetDisplay(type)?.Shown = shown;

    public void UnloadOfferLayoutForDisplay(DisplayType type)
    {
        if (GetDisplay(type) is { } display) PromoManager.Instance.DeliveryDelegate.UnloadLayout(Config.CampaignId, display.DisplayName);
    }

    public void SendGotDismissedEvents(DisplayType type)
    {
        string dismissed = $"DisplayGotDismissed_{Config.OfferName}";
        PromoEventDispatcher.PublishPromoEvents([dismissed, $"{dismissed}_{type.GetDisplayName()}"]);
    }

    /// <summary>Seconds until it is no longer active, or -1 if it is not, or there is no telling.</summary>
    public long GetBadgeRemainingTime()
    {
        long end = BadgeEndTrigger?.TimeOfNextActivation ?? PromoClock.None;
        if (end < 0 || end > EndTimestamp && EndTimestamp != PromoClock.None) end = EndTimestamp;
        return OfferState != OfferState.Active || end <= 0 || end < CurrentTimestamp ? PromoClock.None : end - CurrentTimestamp;
    }

    /// <summary>What its countdown runs towards, or -1. An offer without an end date has none.</summary>
    public long GetEndTimestamp()
    {
        if (OfferState != OfferState.Active || CurrentTimestamp < 0 || EndTimestamp <= CurrentTimestamp) return PromoClock.None;
        long badgeEnd = BadgeEndTrigger?.TimeOfNextActivation ?? PromoClock.None;
        return badgeEnd > CurrentTimestamp ? Math.Min(badgeEnd, EndTimestamp) : EndTimestamp;
    }

    /// <param name="end">Negative for <see cref="GetEndTimestamp"/>.</param>
    public TimeSpan GetRemainingActiveTime(long end) =>
        TimeSpan.FromSeconds(Math.Max(0, Math.Min(end < 0 ? GetEndTimestamp() : end, PromoClock.End) - PromoSystem.Instance.CurrentTimestamp));

    public int GetActionCount(string actionId) => FindActionInfo(actionId)?.Count ?? 0;

    public bool HasReachedLimit(ActionConfig action) => action.ActionLimit != 0 && GetActionCount(action.ActionId) >= action.ActionLimit;

    /// <returns>The new count.</returns>
    internal int IncreaseActionCount(string actionId)
    {
        ActionInfo info = FindActionInfo(actionId);
        if (info == null) actionInfos.Add(info = new(actionId));
        return ++info.Count;
    }

    internal void OnActionSuccess(bool dismiss, bool deactivate, bool kill)
    {
        if (!IsRunning) return;
        if (dismiss && !deactivate && !kill) PromoEventDispatcher.PublishPromoEvent(DismissEvent);
        if (dismiss) PromoSystem.Instance.HideOfferDisplay(this);
        if (kill) SetOfferState(OfferState.Killed, CurrentTimestamp);
        else if (deactivate)
        {
            Disarm(BadgeEndTrigger);
            Disarm(PopupTrigger);
            if (OfferState == OfferState.Active) SetOfferState(OfferState.WaitWakeUpTrigger, CurrentTimestamp);
        }
    }

    internal void SetIsReady(bool ready)
    {
        IsReady = ready;
        PromoManager.Instance.DeliveryDelegate.OfferIsReadyCallback(Config);
        if (IsRunning) PromoSystem.Instance.ShowOfferDisplay(this);
    }

    /// <summary>Brings the flags that are saved up to date with the game's data.</summary>
    internal void RefreshFlags() => _ = (IsAuto, IsVisible);

    internal void UpdateOfferPriority()
    {
        Config.ProcessDataAccess(nameof(OfferConfig.OfferPriority));
        OfferPriority = Config.OfferPriority;
    }

    /// <summary>Brings the display of one type in line with the configuration, or all of them if none is given. What was shown stays so.</summary>
    internal void UpdateDisplayConfigs(DisplayType type)
    {
        Config.ProcessDataAccess(nameof(OfferConfig.DisplayConfigs));
        if (type == null || Displays == null || Config.DisplayConfigs.Length == 0)
        {
            Displays = [.. Config.DisplayConfigs.Select(config =>
                new PromotionDisplay(config, Config.OfferId) { Shown = GetDisplay(config.Type)?.Shown ?? false })];
        }
        else if (FindDisplayConfig(type) is not { } config) Displays.Remove(GetDisplay(type));
        else if (GetDisplay(type) is { } display) display.SetState(config, Config.OfferId);
        else Displays.Add(new(config, Config.OfferId));

        if (Displays.Count == 0) Displays = null;
    }

    private void ResetPromotionDisplays() => Displays?.ForEach(static display => display.Shown = false);

    private PromotionDisplayConfig FindDisplayConfig(DisplayType type) => Array.Find(Config.DisplayConfigs, config => config.Type == type);

    private ActionInfo FindActionInfo(string actionId) => actionInfos.Find(info => info.ActionId == actionId);
}
