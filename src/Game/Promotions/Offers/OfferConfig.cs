using Game.Promotions.Data;
using Game.Promotions.Triggers;

namespace Game.Promotions.Offers;

/// <summary>Offers of a higher kind come first. A triggered one shows at once, whatever the cooldown.</summary>
public enum OfferType { None = 0, Information = 50, TimeBased = 100, Triggered = 150 }

/// <summary>
/// An offer as it is authored; its name is the offer's, also in saved games. Dates are in seconds of the <see cref="PromoClock"/>.
/// What can be set here is overwritten by the bindings in its <see cref="DataAccessDictionary"/>.
/// </summary>
public sealed class OfferConfig : DataAsset, IFieldListener
{
    [Field] private bool shouldInstanceOffer = true;
    [Field] private string campaignId = "DefaultPack";
    [Field] private OfferType offerType;
    [Field] private bool shouldSkipSaveState;
    [Field] private int badgePriority;
    [Field] private bool isAuto;
    [Field] private bool isVisible = true;
    [Field] private bool isEnabled = true;
    [Field] private PromotionDisplayConfig[] displayConfigs = [];
    [Field] private long startDate = PromoClock.None;
    [Field] private long endOfActivationDate = PromoClock.None;
    [Field] private long endDate = PromoClock.None;
    [Field(Optional = true)] private TriggerConfig startTriggerConfig;
    [Field(Optional = true)] private TriggerConfig wakeUpTriggerConfig;
    [Field(Optional = true)] private TriggerConfig badgeEndTriggerConfig;
    [Field(Optional = true)] private TriggerConfig interruptTriggerConfig;
    [Field(Optional = true)] private TriggerConfig resumeTriggerConfig;
    [Field(Optional = true)] private TriggerConfig killTriggerConfig;
    [Field(Optional = true)] private TriggerConfig resetTriggerConfig;
    [Field(Optional = true)] private TriggerConfig popupTriggerConfig;
    [Field] private string offerId = "";
    [Field] private string familyId = "";
    [Field] private string subFamilyId = "";
    [Field] private StoreChanges[] storeChanges = [];
    [Field] private ActionConfig[] actionConfigs = [];
    [Field] private NotificationConfig[] notificationConfigs = [];
    [Field] private List<string> persistenceKeyIds = [];

    /// <summary>By the name of the property that each of them works out.</summary>
    [Field] public Dictionary<string, DataAccess> DataAccessDictionary { get; private set; } = [];

    public string OfferName => Name;
    public string OfferId => string.IsNullOrEmpty(offerId) ? Name : offerId;
    public string FamilyId => familyId;
    public string SubFamilyId => subFamilyId;
    public string CampaignId => campaignId;
    public OfferType OfferType => offerType;
    public bool ShouldSkipSaveState => shouldSkipSaveState;

    public bool ShouldInstanceOffer { get => shouldInstanceOffer; set => shouldInstanceOffer = value; }
    public int OfferPriority { get => badgePriority; set => badgePriority = value; }

    /// <summary>Whether its popups open by themselves.</summary>
    public bool IsAuto { get => isAuto; set => isAuto = value; }

    public bool IsVisible { get => isVisible; set => isVisible = value; }
    public bool IsEnabled { get => isEnabled; set => isEnabled = value; }
    public PromotionDisplayConfig[] DisplayConfigs { get => displayConfigs; set => displayConfigs = WithoutNulls(value); }
    public StoreChanges[] StoreChanges { get => storeChanges; set => storeChanges = WithoutNulls(value); }
    public ActionConfig[] ActionConfigs { get => actionConfigs; set => actionConfigs = WithoutNulls(value); }
    public NotificationConfig[] NotificationConfigs { get => notificationConfigs; set => notificationConfigs = WithoutNulls(value); }

    /// <summary>From then on it waits for its start trigger.</summary>
    public long StartDate => startDate;

    /// <summary>From then on it no longer becomes active.</summary>
    public long EndOfActivationDate => endOfActivationDate;

    /// <summary>Then it is over. Without one it has no countdown.</summary>
    public long EndDate => endDate;

    public TriggerConfig StartTriggerConfig => startTriggerConfig;
    public TriggerConfig WakeUpTriggerConfig => wakeUpTriggerConfig;
    public TriggerConfig BadgeEndTriggerConfig => badgeEndTriggerConfig;
    public TriggerConfig InterruptTriggerConfig => interruptTriggerConfig;
    public TriggerConfig ResumeTriggerConfig => resumeTriggerConfig;
    public TriggerConfig KillTriggerConfig => killTriggerConfig;
    public TriggerConfig ResetTriggerConfig => resetTriggerConfig;
    public TriggerConfig PopupTriggerConfig => popupTriggerConfig;

    /// <summary>The remembered values that are saved for as long as this offer lives.</summary>
    public IReadOnlyList<string> PersistenceKeyIds => persistenceKeyIds;

    /// <summary>Works out a property anew, if it is bound to the game's data.</summary>
    public void ProcessDataAccess(string propertyName)
    {
        if (DataAccessDictionary.TryGetValue(propertyName, out DataAccess binding)) binding?.Process(this);
    }

    /// <summary>A new offer, or nothing if this player is not to have it.</summary>
    public Offer InstantiateOffer() => IsWanted() ? new(this) : null;

    /// <summary>The saved offer, ready to go on, or nothing if this player is no longer to have it.</summary>
    public Offer Restore(Offer saved)
    {
        if (!IsWanted()) return null;
        saved.SetConfigAfterLoad(this);
        return saved;
    }

    public bool GetAction(string actionId, out ActionConfig action)
    {
        ProcessDataAccess(nameof(ActionConfigs));
        action = Array.Find(actionConfigs, candidate => candidate.ActionId == actionId);
        return action != null;
    }

    /// <summary>Tells a designer what is wrong, and mends the dates. The game itself does not ask.</summary>
    /// <returns>Whether the offer can work.</returns>
    public bool OnValidate()
    {
        if (endOfActivationDate < 0) endOfActivationDate = endDate;
        if (endDate > 0 && endDate < startDate) Log.Warning("EndDate must be later than startDate");
        if (endDate > 0 && (endDate < endOfActivationDate || endOfActivationDate <= startDate))
        {
            Log.Warning("EndOfActivationDate must be earlier than endDate and later than startDate");
            endOfActivationDate = endDate;
        }
        if (resumeTriggerConfig == null || interruptTriggerConfig != null) return true;
        Log.Error($"Resume trigger requires an interrupt trigger to be defined - {Name}");
        return false;
    }

    /// <summary>An entry that could not be read has left its place empty.</summary>
    void IFieldListener.AfterFieldsRead()
    {
        (DisplayConfigs, StoreChanges, ActionConfigs, NotificationConfigs) = (displayConfigs, storeChanges, actionConfigs, notificationConfigs);
        persistenceKeyIds.RemoveAll(static key => key == null);
    }

    private static T[] WithoutNulls<T>(T[] items) where T : class => Array.FindAll(items, static item => item != null);

    private bool IsWanted()
    {
        ProcessDataAccess(nameof(ShouldInstanceOffer));
        ProcessDataAccess(nameof(StoreChanges));
        ProcessDataAccess(nameof(NotificationConfigs));
        return shouldInstanceOffer;
    }
}
