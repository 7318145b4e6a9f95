/*
 * Keeps the variables that make up a player's progress and moves them as one set between memory,
 * disk and cloud snapshots. Load resets them, reads each from persistence and then lets Save
 * write, which it refuses before the first load and during one. ToVaultra turns the same variables
 * into a dictionary of JSON texts, and FromVaultra takes one back, saves and raises OnLoad as a
 * load from disk does. HasChangedSince and WouldLoseBy weigh such a snapshot against the live
 * values. Disk entries are named by key plus variable name, cloud entries by the variable's
 * serialization key.
 */
using System.Globalization;
using System.Text.Json;
using Engine.Content;
using Game.Economy;
using Game.Levels;
using Game.Matches;
using Game.Notifications;
using Game.Persistence;
using Game.Progression.Cities;
using Game.Progression.Crowns;
using Game.Progression.StarRoad;
using Game.Users;
using Game.Variables;

namespace Game.Players;

/// <summary>All that a player has achieved: the variables that are loaded, saved and sent to the cloud together.</summary>
public class PlayerData : DataAsset, IVaultraable
{
    private const string PersistenceDomain = OwnedDomains.Progress;
    private const string publicProgressionKey = "public_progression";

    /// <summary>
    /// Prefixes the disk entries and feeds the cloud keys, so progress stored under one value isn't
    /// found under another.
    /// </summary>
    [Field] private string key = "PlayerData";
    /// <summary>
    /// Load walks these forwards and FromVaultra backwards. Each needs a cloud key of its own, or
    /// ToVaultra throws.
    /// </summary>
    [Field] private BaseVariable[] variables = [];
    /// <summary>Those of them that are no change of the player's.</summary>
    [Field] private BaseVariable[] changingByThemselves = [];

    [Field] private StarRoadData starRoadData;
    [Field] private ToursData toursData;
    [Field] private ScheduledNotificationsData scheduledNotificationsData;
    [Field] private IntVariable PlayerDataVaultraVersion;
    [Field] private IntVariable maximumUnlockedLevel;
    [Field] private AccuracyVariable totalAccuracy;
    [Field] private IntVariable cushionShots;
    [Field] private IntVariable comboShots;
    [Field] private IntVariable ballPotted;
    [Field] private IntVariable multiShots;
    [Field] private IntVariable totalStars;
    [Field] private CitiesCleared totalCitiesCleared;
    [Field] private StringVariable cueIdentifier;
    [Field] private CollectedCitiesRewards collectedCitiesRewards;
    [Field] private UnlockingLevelVariable unlockingLevel;
    [Field] private IntVariable currentLevelVariable;
    [Field] private StringVariable tallyonProgressIDVariable;
    [Field] private StringVariable tallyonUserIDVariable;
    [Field] private EarnedCrownsData earnedCrownsDataVariable;
    [Field] private WalletProductsData wallet;
    [Field] private StringVariable playerName;
    [Field] private PlayerProfilePictureTexture2DVariable profilePicture;

    /// <summary>Raised after a load from disk or from the cloud.</summary>
    public event Action OnLoad;

    /// <summary>
    /// Raised at the end of a Save that wrote. A Save that was refused stays silent.
    /// </summary>
    public event Action OnSavedPlayerDataEvent;

    public string Key => key;
    public IReadOnlyList<BaseVariable> Variables => variables;
    public StarRoadData StarRoadData => starRoadData;
    public ToursData ToursData => toursData;
    public ScheduledNotificationsData ScheduledNotificationsData => scheduledNotificationsData;
    public StringVariable CueIdentifier => cueIdentifier;
    public CollectedCitiesRewards CollectedCitiesRewards => collectedCitiesRewards;
    public UnlockingLevelVariable UnlockingLevel => unlockingLevel;
    public IntVariable MaximumUnlockedLevel => maximumUnlockedLevel;
    public IntVariable CurrentLevelVariable => currentLevelVariable;
    public WalletProductsData Wallet => wallet;
    public StringVariable PlayerName => playerName;
    public PlayerProfilePictureTexture2DVariable ProfilePicture => profilePicture;

    /// <summary>
    /// Holds Save back while Load runs, so that a listener that saves can't store a half-loaded
    /// state.
    /// </summary>
    public bool OngoingLoad { get; private set; }
    /// <summary>
    /// Set only when a Load gets through. One that throws leaves it as it was.
    /// </summary>
    public bool HasLoadedOnce { get; private set; }

    /// <summary>How often the map was entered in this run.</summary>
    public int SagaMapVisitsCounter { get; private set; }
    public bool SawSagaMapInThisSession => SagaMapVisitsCounter > 0;

    /// <summary>
    /// The text is read with a decimal point whatever the device's culture. "4.99" gives true; "0",
    /// a missing property or text that is no number gives false.
    /// </summary>
    public bool IsPayingUser =>
        double.TryParse(PlayerRecords.GetStringProperty("MedianPurchase", "0"), CultureInfo.InvariantCulture, out double purchase) && purchase > 0;

    public string VaultraID => "progression";
    public int VaultraDataVersion => PlayerDataVaultraVersion.Value;
    string IVaultraable.StorageDomain => PersistenceDomain;

    public void Load()
    {
        OngoingLoad = true;
        try
        {
            // Load(variable) leaves a variable alone when nothing is stored for it, so without
            // this its earlier value would survive.
            Clear();
            foreach (BaseVariable variable in variables) Load(variable);
        }
        finally
        {
            // Cleared even when a variable throws, since Save would otherwise stay blocked.
            OngoingLoad = false;
        }
        HasLoadedOnce = true;
        // Removing the handler first keeps it subscribed once, however often Load runs.
        UserService.UserUpdated -= SaveForNewUser;
        UserService.UserUpdated += SaveForNewUser;
        // Comes after the flags are set, so listeners can already call Save.
        OnLoad?.Invoke();
    }

    /// <summary>Saves everything. Before the first load it does nothing, so that initial values never replace stored ones.</summary>
    public void Save()
    {
        if (!HasLoadedOnce || OngoingLoad) return;
        foreach (BaseVariable variable in variables)
        {
            // Both branches must match Load(BaseVariable) in key and domain, or the value is
            // written where it isn't looked for.
            if (variable.SerializeAsJson) PersistenceService.Set(key + variable.Name, SavedForm.Write(variable), PersistenceDomain);
            else variable.Save(key, PersistenceDomain, PersistenceScope.User, null);
        }
        OnSavedPlayerDataEvent?.Invoke();
    }

    /// <summary>Silently returns every variable to its initial value.</summary>
    public void Clear()
    {
        foreach (BaseVariable variable in variables) variable.ResetVariable();
    }

    public void OnSagaMapEntrance() => SagaMapVisitsCounter++;

    public void ForgetSagaMapVisits() => SagaMapVisitsCounter = 0;

    /// <summary>
    /// The arguments go by position and many are plain integers, so a swapped pair would still
    /// compile. Balls potted come after the cue, not beside the other shots.
    /// </summary>
    public PublicProgress GetPublicProgress() => new(
        maximumUnlockedLevel.Value, totalAccuracy.Value, cushionShots.Value, comboShots.Value, multiShots.Value,
        totalStars.Value, totalCitiesCleared.Value, cueIdentifier.Value, ballPotted.Value, earnedCrownsDataVariable.Value.Count);

    /// <summary>
    /// Asks the economy which cue products the player has; the star road data plays no part.
    /// </summary>
    public long GetNumClaimedCues() => EconomyWrapper.GetProductsOfType("cue").Count(EconomyWrapper.HasProduct);

    public Dictionary<string, object> ToVaultra()
    {
        Dictionary<string, object> data = [];
        foreach (BaseVariable variable in variables)
        {
            string cloudKey = CloudKey(variable), json = SavedForm.Write(variable);
            // Two variables with one cloud key would overwrite each other, so the snapshot is
            // refused instead.
            if (!data.TryAdd(cloudKey, json)) throw new InvalidOperationException($"Storage Key {cloudKey} already used by: {data[cloudKey]}");
        }
        return data;
    }

    /// <summary>
    /// A short extract for TransientPlayerData. The entries for the star road and the crowns hold
    /// bare counts under the keys that carry full saved forms in ToVaultra, so FromVaultra can't
    /// use it in place of a snapshot.
    /// </summary>
    public Dictionary<string, object> VaultraSummary(string[] relevantEntries) => new()
    {
        { CloudKey(totalStars), SavedForm.Write(totalStars) },
        { CloudKey(maximumUnlockedLevel), SavedForm.Write(maximumUnlockedLevel) },
        { CloudKey(starRoadData), GetNumClaimedCues() },
        { CloudKey(tallyonProgressIDVariable), SavedForm.Write(tallyonProgressIDVariable) },
        { CloudKey(tallyonUserIDVariable), SavedForm.Write(tallyonUserIDVariable) },
        { publicProgressionKey, SavedForm.Write(GetPublicProgress()) },
        { CloudKey(earnedCrownsDataVariable), earnedCrownsDataVariable.Value.Count },
    };

    /// <summary>Takes over a snapshot. A variable that it lacks returns to its initial value; one that cannot be read throws.</summary>
    public void FromVaultra(Dictionary<string, object> data, int version)
    {
        foreach (BaseVariable variable in variables.Reverse())
        {
            variable.ResetVariable();
            // Bypasses the catching Read on purpose of the contract above: a damaged entry ends
            // the takeover before Save, and the disk keeps what it had.
            if (TryFind(data, variable, out string json)) SavedForm.Read(json, variable);
        }
        Save();
        OnLoad?.Invoke();
    }

    /// <summary>A variable that an older version did not know had its initial value then.</summary>
    public bool HasChangedSince(Dictionary<string, object> data) => variables.Except(changingByThemselves)
        .Any(variable => SavedForm.Write(variable) != (TryFind(data, variable, out string json) ? json : InitialForm(variable)));

    /// <summary>Whether a snapshot is behind in levels or stars.</summary>
    public bool WouldLoseBy(Dictionary<string, object> data)
    {
        // A scratch object takes the snapshot's tours, so its stars can be counted without
        // touching the player's own. Without an entry it stays as created.
        ToursData tours = Create<ToursData>();
        if (TryFind(data, toursData, out string json)) SavedForm.Read(json, tours);
        return IsLess(data, maximumUnlockedLevel) || IsLess(data, totalStars) || tours.CountStars() < toursData.CountStars();
    }

    /// <summary>
    /// Writes a throwaway copy, so the live variable needn't be reset for a comparison. This relies
    /// on a copy starting with the initial value.
    /// </summary>
    private static string InitialForm(BaseVariable variable)
    {
        BaseVariable fresh = Copy(variable);
        string form = SavedForm.Write(fresh);
        DestroyNow(fresh);
        return form;
    }

    /// <summary>
    /// A missing entry counts as the initial value. With 15 of one's own, a snapshot's 12 is less,
    /// but 15 is not.
    /// </summary>
    private bool IsLess(Dictionary<string, object> data, IntVariable own) =>
        (TryFind(data, own, out string json) ? TransientPlayerData.ReadValue<int>(json) : own.InitialValue) < own.Value;

    /// <summary>
    /// Tries the cloud key first, then the name used on disk, so snapshots keyed either way can be
    /// read. The text is only meaningful when the result is true.
    /// </summary>
    private bool TryFind(Dictionary<string, object> data, BaseVariable variable, out string json)
    {
        bool isFound = data.TryGetValue(CloudKey(variable), out object found) || data.TryGetValue(key + variable.Name, out found);
        json = $"{found}";
        return isFound;
    }

    private void Load(BaseVariable variable)
    {
        if (!variable.SerializeAsJson)
        {
            variable.Load(key, PersistenceDomain, PersistenceScope.User, null);
            return;
        }
        string json = PersistenceService.Get(key + variable.Name, PersistenceDomain, defaultValue: "");
        // An absent entry is skipped, which keeps the initial value that Clear has set.
        if (json != "") Read(variable, json);
    }

    /// <summary>Overwrites the variable's saved fields without telling anybody. A text that makes no sense leaves the initial value.</summary>
    private static void Read(BaseVariable variable, string json)
    {
        try
        {
            SavedForm.Read(json ?? "", variable);
        }
        catch (JsonException error)
        {
            Log.Error($"The saved {variable.Name} is damaged and starts anew: {error.Message}");
            // Reading may have filled some fields before it failed, so the variable is reset as a
            // whole. Exceptions other than JsonException pass on to the caller of Load.
            variable.ResetVariable();
        }
    }

    /// <summary>Each user has a place of their own on disk. Whoever logs in goes on with what they see.</summary>
    private void SaveForNewUser(IUser from, IUser to)
    {
        // No user follows when somebody only logs out, and then nothing is written.
        if (to != null) Save();
    }

    /// <summary>
    /// Writing and finding both go through here, so their keys agree.
    /// </summary>
    private string CloudKey(BaseVariable variable) => variable.GetSerializationKey(key);
}
