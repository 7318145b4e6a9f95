/*
 * Loads, activates, saves and drops the offers. LoadSystemState brings back the clock, then
 * LoadStateWithConfiguration restores or makes an offer for each configuration. From then on
 * offers report through OfferActivated and OfferDeactivated, which keep the active offers and
 * their store changes in step and tell the listeners. Saving goes through Save, which writes the
 * clock along with the offers. While the clock is catching up, SaveOfferData and HideOfferDisplay
 * only note the offer in changedInAbsence, and the work is done once at the end.
 */
using Engine.Content;
using Game.Promotions.Data;
using Game.Promotions.Delegates;
using Game.Promotions.Offers;

namespace Game.Promotions;

/// <summary>The offers of all campaigns, those of them that are active, and their clock.</summary>
public sealed partial class PromoSystem
{
    /// <summary>
    /// StorageUtils also lists this among the taken names, so that no campaign can write into it.
    /// </summary>
    public const string PromoSystemDomain = "PromoSystem";
    private const string TimestampSaveKey = "Timestamp";

    private static readonly PerRun<PromoSystem> instance = new();

    private readonly List<Offer> offers = [];
    /// <summary>
    /// AddToActive keeps it sorted by priority and free of duplicates.
    /// </summary>
    private readonly List<Offer> activeOffers = [];
    /// <summary>
    /// Holds an entry for each active offer's change. If two active offers share one, it is here
    /// twice, and the end of one offer leaves the other's entry.
    /// </summary>
    private readonly List<StoreChanges> activeStoreChanges = [];

    /// <summary>
    /// Not raised for an offer that is already running when it is loaded, since Load calls
    /// AddToActive directly.
    /// </summary>
    public event Action<OfferConfig> OfferActivatedCallback;
    public event Action<OfferConfig> OfferDeactivatedCallback;

    public static PromoSystem Instance { get => instance.Value; internal set => instance.Value = value; }

    /// <summary>In the order in which they were loaded.</summary>
    public IReadOnlyList<Offer> Offers => offers;

    /// <summary>Those that are enabled, active and not interrupted, the most important first.</summary>
    public IReadOnlyList<Offer> ActiveOffers => activeOffers;

    /// <summary>The products that the active offers would have the store swap.</summary>
    public IReadOnlyList<StoreChanges> ActiveStoreChanges => activeStoreChanges;

    public DataAccessPersistenceManager DataAccessPersistenceManager { get; } = new();

    private static PromoDeliveryDelegate Delivery => PromoManager.Instance.DeliveryDelegate;

    public static void SaveInPromoSystemDomain<T>(string key, T value) => StorageUtils.SaveToDisk(value, key, PromoSystemDomain);

    public static bool LoadFromPromoSystemDomain<T>(string key, out T value) => StorageUtils.LoadFromDisk(key, PromoSystemDomain, out value);

    /// <summary>
    /// Goes by the offer's name alone: if two campaigns use the same name, the one loaded first is
    /// found. Null if there is none.
    /// </summary>
    public Offer GetOffer(string offerName) => offers.Find(offer => offer.Config.OfferName == offerName);

    public void SetIsReady(bool ready, string offerName) => GetOffer(offerName)?.SetIsReady(ready);

    public void LoadSystemState()
    {
        // Without a saved time the clock stays at 0.
        if (LoadFromPromoSystemDomain(TimestampSaveKey, out long saved)) CurrentTimestamp = saved;
        DataAccessPersistenceManager.LoadPersistenceKeys();
        ActionManager.LoadWaitingActions();
    }

    /// <summary>Brings back the saved offer of each configuration, or makes a new one. One that is loaded again takes the place of the first.</summary>
    public void LoadStateWithConfiguration(IEnumerable<OfferConfig> configs)
    {
        foreach (OfferConfig config in configs)
        {
            // Each configuration has its own try, so one that fails is logged and the rest still
            // load.
            try
            {
                // The campaign's id becomes the storage domain, so it is checked before Load
                // touches the disk.
                if (!StorageUtils.IsValidDomain(config.CampaignId)) throw new ContentException($"No campaign can be called \"{config.CampaignId}\".");
                Load(config);
            }
            catch (Exception fault)
            {
                Log.Error($"The offer {config.OfferName} is left out. {fault}");
            }
        }
    }

    public void SaveOfferData(Offer offer)
    {
        // TryAdd leaves an existing entry alone. Overwriting it with false would lose the note
        // that the offer had to go meanwhile, and its display would not be hidden.
        if (isCatchingUp) changedInAbsence.TryAdd(offer, false);
        else Save([offer]);
    }

    public void SaveCampaignData(string campaignId) => Save(offers.FindAll(offer => offer.Config.CampaignId == campaignId));

    public void SaveAllData()
    {
        Save([.. offers]);
        DataAccessPersistenceManager.SavePersistenceKeys(offers);
    }

    public void SaveAllDataAndCleanUp()
    {
        // Saving comes first, because CleanUp empties the list that it walks.
        SaveAllData();
        CleanUp();
    }

    /// <summary>Forgets all offers and components, and lets go of their content.</summary>
    public void CleanUp()
    {
        foreach (Offer offer in offers)
        {
            foreach (PromotionDisplay display in offer.Displays ?? []) Delivery.UnloadLayout(offer.Config.CampaignId, display.DisplayName);
            Delivery.UnloadConfiguration(offer.Config.CampaignId);
        }
        // Triggers subscribe themselves to the dispatcher. Left there, those of the forgotten
        // offers would go on receiving events.
        PromoEventDispatcher.Instance.RemoveAllSubscribers();
        offers.Clear();
        activeOffers.Clear();
        activeStoreChanges.Clear();
        components.Clear();
        DataAccessPersistenceManager.ClearPersistenceKeys();
    }

    /// <summary>Turns the clock back to 0 and lets the offers begin again, for those who design them.</summary>
    public void Reset()
    {
        // Emptied before the offers begin again, so that one which reports itself active during
        // its Reset is not turned away as already listed.
        activeOffers.Clear();
        activeStoreChanges.Clear();
        foreach (Offer offer in offers.ToArray()) offer.Reset();
        // From 0 any positive timestamp counts as later, and is accepted without force.
        CurrentTimestamp = 0;
    }

    internal void OfferActivated(Offer offer)
    {
        if (AddToActive(offer)) OfferActivatedCallback?.Invoke(offer.Config);
    }

    internal void OfferDeactivated(Offer offer)
    {
        // Store changes go only if the offer was listed. Otherwise an interrupted offer could take
        // out the entry of another that shares the change. Hiding and the callback follow in
        // either case.
        if (activeOffers.Remove(offer))
        {
            foreach (StoreChanges change in offer.Config.StoreChanges) activeStoreChanges.Remove(change);
        }
        HideOfferDisplay(offer);
        OfferDeactivatedCallback?.Invoke(offer.Config);
    }

    private bool AddToActive(Offer offer)
    {
        // A repeated report returns false here, and so neither doubles the store changes nor
        // raises the callback again.
        if (!offer.IsRunning || offer.InterruptPromotion || activeOffers.Contains(offer)) return false;
        activeOffers.Add(offer);
        OfferPriorityComparer.Sort(activeOffers);
        activeStoreChanges.AddRange(offer.Config.StoreChanges);
        return true;
    }

    private void Load(OfferConfig config)
    {
        // Unload saves the former offer before the disk is read below, so outside a catch-up a
        // reload goes on from its latest state.
        if (offers.Find(loaded => loaded.Config.CampaignId == config.CampaignId && loaded.Config.OfferName == config.OfferName) is { } former) Unload(former);

        Offer offer = StorageUtils.LoadFromDisk(config.OfferName, config.CampaignId, out Offer saved) ? config.Restore(saved) : config.InstantiateOffer();
        // Restoring and making may both yield nothing, and then the configuration has no offer.
        if (offer == null) return;
        offers.Add(offer);
        AddToActive(offer);
        // Asks only whether it runs, so an interrupted offer gets its assets too, although
        // AddToActive has left it out.
        if (!offer.IsRunning) return;
        Delivery.OfferSetStateActiveCallback(config);
        Delivery.RequestVisualAssets(config);
    }

    private void Unload(Offer offer)
    {
        if (activeOffers.Contains(offer)) OfferDeactivated(offer);
        // Must come before the triggers are retired: retiring disables them, and Enabled is part
        // of what is stored, so they would come back disabled.
        SaveOfferData(offer);
        offer.RetireTriggers();
        offers.Remove(offer);
    }

    private void Save(List<Offer> saved)
    {
        foreach (Offer offer in saved)
        {
            // An offer that was given up is not written, which leaves its last stored state
            // untouched.
            if (offer.IsGivenUp) continue;
            offer.RefreshFlags();
            StorageUtils.SaveToDisk(offer, offer.Config.OfferName, offer.Config.CampaignId);
        }
        // Written even when the list is empty. The clock must match the stored offers, because the
        // next catch-up starts from there.
        SaveInPromoSystemDomain(TimestampSaveKey, CurrentTimestamp);
    }
}
