/*
 * Gives the game one object through which it sets up and drives the offers, and holds the
 * delegates through which PromoSystem and StorageUtils reach back to the game. The order of calls
 * matters: assign Instance, call SetupPromoManager, then InitializeAndLoadSystems, which already
 * reads the disk through the PersistenceDelegate of Instance, and then LoadCampaign. The remaining
 * methods mostly pass the call on to the current PromoSystem, while events go to
 * PromoEventDispatcher. The offers and their clock are kept there, not here.
 */
using Game.Promotions.Delegates;
using Game.Promotions.Offers;

namespace Game.Promotions;

/// <summary>What the game talks to. The offers know nothing of the game but what its delegates, held here, tell them.</summary>
public sealed class PromoManager
{
    private static readonly PerRun<PromoManager> instance = new();

    /// <summary>Nothing until the start has made it.</summary>
    public static PromoManager Instance { get => instance.Value; set => instance.Value = value; }

    public IPromoActionDelegate ActionDelegate { get; private set; }
    public IProductInfoDelegate ProductInfoDelegate { get; private set; }
    public ILocalizationDelegate LocalizationDelegate { get; private set; }
    public IDataAccessDelegate DataAccessDelegate { get; private set; }
    public PromoDeliveryDelegate DeliveryDelegate { get; private set; }
    public ILayoutDelegate LayoutDelegate { get; private set; }
    public IAnalyticsDelegate AnalyticsDelegate { get; private set; }
    /// <summary>
    /// Unlike the other delegates, this one can also be replaced from outside after the setup.
    /// </summary>
    public INotificationDelegate NotificationDelegate { private get; set; }
    public ITimerDelegate TimerDelegate { get; private set; }
    public PersistenceDelegate PersistenceDelegate { get; private set; }

    public long CurrentTimestamp => PromoSystem.Instance.CurrentTimestamp;

    /// <summary>Tells the offers that something has happened in the game. Until the campaigns are loaded it waits for them.</summary>
    public static void Publish(string eventName)
    {
        // AddEventToQueue answers false when it has not taken the event, and only then is it
        // published at once, so an event goes one way or the other and not both.
        if (!PromoEventDispatcher.AddEventToQueue(eventName)) PromoEventDispatcher.PublishPromoEvent(eventName);
    }

    /// <summary>All but <paramref name="dataAccess"/> and <paramref name="delivery"/> have a default.</summary>
    public void SetupPromoManager(
        IPromoActionDelegate action = null, IProductInfoDelegate productInfo = null, ILocalizationDelegate localization = null,
        IDataAccessDelegate dataAccess = null, PromoDeliveryDelegate delivery = null, ILayoutDelegate layout = null, IAnalyticsDelegate analytics = null,
        INotificationDelegate notification = null, ITimerDelegate timer = null, PersistenceDelegate persistence = null)
    {
        ActionDelegate = action ?? new DefaultActionDelegate();
        ProductInfoDelegate = productInfo ?? new DefaultProductInfoDelegate();
        LocalizationDelegate = localization ?? new DefaultLocalizationDelegate();
        // The arguments are taken in order. When this one is missing, the three delegates above
        // are already replaced and those below keep their former values.
        DataAccessDelegate = dataAccess ?? throw new ArgumentNullException(nameof(dataAccess));
        DeliveryDelegate = delivery ?? throw new ArgumentNullException(nameof(delivery));
        LayoutDelegate = layout ?? new DefaultPromotionLayoutDelegate();
        AnalyticsDelegate = analytics ?? new DefaultTallyonDelegate();
        NotificationDelegate = notification ?? new DefaultNotificationDelegate();
        TimerDelegate = timer ?? new DefaultTimerDelegate();
        PersistenceDelegate = persistence ?? new DefaultPersistenceDelegate();
    }

    /// <summary>Begins anew from what was saved, without any offer. Comes after the delegates.</summary>
    public void InitializeAndLoadSystems()
    {
        // The new system has to be in place before the next line, which loads the saved clock into
        // whatever Instance holds.
        PromoSystem.Instance = new();
        PromoSystem.Instance.LoadSystemState();
    }

    public void LoadCampaign(OfferConfig[] configs)
    {
        // Null and an empty array are both passed over, and offers that are already loaded stay as
        // they are.
        if (configs is { Length: > 0 }) PromoSystem.Instance.LoadStateWithConfiguration(configs);
    }

    /// <inheritdoc cref="PromoSystem.SetCurrentTimestamp"/>
    public void SetCurrentTimestamp(long timestamp, bool force) => PromoSystem.Instance.SetCurrentTimestamp(timestamp, force);

    /// <summary>
    /// Belongs after LoadCampaign, since the triggers that listen for these events come with the
    /// offers.
    /// </summary>
    public void PublishQueuedEvents() => PromoEventDispatcher.PublishQueuedEvents();

    /// <summary>
    /// The component gets its OnRegister call, with the offers it may show now, before this
    /// returns, so it must be ready to take them.
    /// </summary>
    public void RegisterDisplayComponent(IPromotionComponent component) => PromoSystem.Instance.RegisterDisplayComponent(component);

    public void UnregisterDisplayComponent(IPromotionComponent component) => PromoSystem.Instance.UnregisterDisplayComponent(component);

    /// <inheritdoc cref="PromoSystem.ShowOfferForDisplayType"/>
    public bool ShowOfferForDisplayType(string displayName, Offer offer) => PromoSystem.Instance.ShowOfferForDisplayType(displayName, offer);

    public void SaveAllData() => PromoSystem.Instance.SaveAllData();

    public void SaveAllDataAndCleanUp() => PromoSystem.Instance.SaveAllDataAndCleanUp();

    /// <summary>
    /// Needs the delegates but no loaded PromoSystem, since the method behind it is static.
    /// </summary>
    public void SaveInPromoSystemDomain<T>(string key, T value) => PromoSystem.SaveInPromoSystemDomain(key, value);

    /// <summary>
    /// False leaves the default in value. That happens when nothing is stored, when it cannot be
    /// read, and when the PersistenceDelegate does not remember.
    /// </summary>
    public bool LoadFromPromoSystemDomain<T>(string key, out T value) => PromoSystem.LoadFromPromoSystemDomain(key, out value);
}
