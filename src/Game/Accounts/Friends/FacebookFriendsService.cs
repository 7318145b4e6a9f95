/*
 * Holds the list of friends in memory and keeps it in step with the backend and the device.
 * Initialize reads the stored list and subscribes to the events that drive the rest: logins and
 * new sessions ask for a fetch, a logout empties the list, and a save of the player's data saves
 * the list too. Changes after the start go through AddOrUpdateFriends, which marks the list dirty
 * and raises OnFriendsChanged; SaveIfDirty writes only when that mark is set. The other methods
 * answer questions about the list or open the comparison popup.
 */
using System.Text.Json;
using Engine.Content;
using Engine.Drawing;
using Game.Accounts.Backend;
using Game.Accounts.Facebook;
using Game.Accounts.Sessions;
using Game.Configuration.Tables;
using Game.Core.Bootstrap;
using Game.Debug;
using Game.Persistence;
using Game.Players;
using Game.UI.Popups;
using Game.Variables;
using Game.Variables.Commands;

namespace Game.Accounts.Friends;

/// <summary>The player's friends and how far they are: from the backend now and then, and saved along with the player's progress.</summary>
[DebuggableClass("Facebook Friends Service")]
public sealed class FacebookFriendsService : BootstrapServiceBase<FacebookFriendsService>
{
    private const string FriendsKey = "FacebookFriendsKey", FriendsDomain = "FacebookFriendsServiceDomain", UpdateTimeKey = "LastUpdatedFriendListTimeKey";
    private const string FakeFriendId = "1";

    [Field] private FacebookGraphAPIModule facebookGraphAPI;
    [Field] private SessionManager sessionManager;
    [Field] private FriendsOnSagaMapSettingsEntityObserver settings;
    [Field] private Texture profilePictureFallback;
    [Field] private PlayerData playerData;
    [Field] private ScriptableEvent facebookLoginEvent;
    [Field] private ScriptableEvent facebookLogoutEvent;
    [Field] private StringVariable localUserFacebookID;
    /// <summary>Puts every friend on every level.</summary>
    [Field] private bool alwaysAddFriends;

    private readonly List<FacebookFriend> friends = [];
    /// <summary>
    /// Null until a fetch succeeds in this run or IsUpdateDue finds a stored time.
    /// </summary>
    private DateTime? lastSuccessfulUpdate;
    private bool isDirty;

    public event Action OnFriendsChanged;

    public FacebookGraphAPIModule FacebookGraphApi => facebookGraphAPI;
    public int PictureSize => settings.Entity.PictureSize;
    public int LoadFriendsInterval => settings.Entity.UpdateFriendsInterval;
    public int MaximumFriendsPerLevel => settings.Entity.MaximumFriendsPerLevel;

    private bool IsConnected => sessionManager.FbLoginModule.IsLoggedIn() && sessionManager.LinkedWithVaultra;

    public override void Initialize()
    {
        playerData.OnSavedPlayerDataEvent += SaveIfDirty;
        // The emptied list counts as a change, so the next save overwrites the stored friends with
        // an empty list.
        facebookLogoutEvent.Subscribe(this, () => AddOrUpdateFriends([], clearLocalData: true));
        facebookLoginEvent.Subscribe(this, DeleteLastLoadedKey);
        sessionManager.OnNonGuestAccountLinkedWithVaultraEvent += Update;
        sessionManager.OnVaultraSessionsCreatedEvent += Update; // a login that was known at the start counts as linked before it has a session
        // A stored list that cannot be read comes back as null and gives an empty start. This
        // fills the list directly, so it is neither marked dirty nor announced.
        friends.AddRange(Read(PersistenceService.Get<string>(FriendsKey, FriendsDomain, PersistenceScope.Device)) ?? []);
        DebugMenu.RegisterDebuggableObject(this);
    }

    public Texture GetFallbackProfilePictureTexture() => profilePictureFallback;

    /// <summary>Asks the backend if the player is connected and the list is old. If that fails, the list stays.</summary>
    public async Task UpdateFriendsFromServerAsync()
    {
        if (!IsConnected || !VaultraService.HasSession || !IsUpdateDue()) return;
        VaultraResponse<FriendsInfo> response = await VaultraService.GetFriendsAsync();
        // The connection is checked again because the player may have logged out during the wait,
        // and the answer would then refill a list that was just emptied. Null from Read means
        // unreadable text and keeps the old list; an empty list is a valid answer and replaces it.
        if (!response.Success || !IsConnected || Read(response.Result.FriendsDataJson) is not { } received) return;
        lastSuccessfulUpdate = Clock.UtcNow;
        AddOrUpdateFriends(received, clearLocalData: true);
    }

    /// <summary>Those who stand at a level, counted from 0; the first of them whatever the limit.</summary>
    public List<FacebookFriend> GetFriendsOnLevel(int levelNumber, int limit) =>
        [.. friends.Where(friend => alwaysAddFriends || friend.Level == levelNumber).Take(Math.Max(limit, 1))];

    /// <summary>The first of the list who is ahead of the player.</summary>
    public bool TryGetNextFriend(out FacebookFriend next)
    {
        foreach (FacebookFriend friend in friends)
        {
            next = friend;
            if (friend.Level > playerData.CurrentLevelVariable.Value) return true;
        }
        // The loop sets the out value before it tests, so the last friend looked at must be taken
        // back when nobody is ahead.
        next = null;
        return false;
    }

    public bool TryGetFriendByID(string facebookId, out FacebookFriend friend) => (friend = friends.Find(known => known.ID == facebookId)) != null;

    public void AddOrUpdateFriend(FacebookFriend friend) => AddOrUpdateFriends([friend], clearLocalData: false);

    /// <summary>
    /// Merges by ID and leaves out the player's own entry. A friend already in the list keeps their
    /// object and takes over the new data, so references to it stay good, and an ID that comes
    /// twice in one delivery ends as one friend. The sequence is read only after the list is
    /// cleared, so it must not be a lazy query over this same list.
    /// </summary>
    public void AddOrUpdateFriends(IEnumerable<FacebookFriend> received, bool clearLocalData)
    {
        if (clearLocalData) friends.Clear();
        foreach (FacebookFriend friend in received.Where(friend => friend.ID != localUserFacebookID.Value))
        {
            if (TryGetFriendByID(friend.ID, out FacebookFriend known)) known.UpdateData(friend);
            else friends.Add(friend);
        }
        isDirty = true;
        Guard.CallEach(OnFriendsChanged);
    }

    public void SaveIfDirty()
    {
        if (!isDirty) return;
        // Time and list are written in the same call, so that a stored time has its list beside
        // it. Without a known time the stored one is left alone.
        isDirty = false;
        if (lastSuccessfulUpdate is { } time) PersistenceService.Set(UpdateTimeKey, time.ToFileTimeUtc(), scope: PersistenceScope.Device);
        PersistenceService.Set(FriendsKey, FacebookFriend.WriteList(friends), FriendsDomain, PersistenceScope.Device);
    }

    public void ComparePlayers(FacebookFriend friend) => OpenComparison(popup => popup.CompareToFriend(friend));

    [DebuggableAction("Show Random Comparison")]
    public void ComparePlayerToRandom() => OpenComparison(static popup => popup.CompareToRandom());

    /// <summary>
    /// The fake ID is the same each time, so a second press moves the one fake friend instead of
    /// adding another.
    /// </summary>
    [DebuggableAction("Add Fake Friends on next level")]
    public void AddFakeFriendOnNextLevel() => AddOrUpdateFriend(new("Fake", FakeFriendId, playerData.CurrentLevelVariable.Value + 1));

    [DebuggableAction("Load Friends on next SagaMap")]
    public void DeleteLastLoadedKey() => PersistenceService.Delete(UpdateTimeKey, scope: PersistenceScope.Device);

    /// <summary>Found by name, so that it is built only when somebody looks.</summary>
    private static void OpenComparison(Action<PlayerComparisonPopup> fill) => Popup.Open(Library.Get<PlayerComparisonPopup>("ComparisonPopup"), fill);

    private static List<FacebookFriend> Read(string json)
    {
        try
        {
            return FacebookFriend.ReadList(json);
        }
        catch (JsonException error)
        {
            Log.Warning($"A list of friends cannot be read and is passed over: {error.Message}");
            return null;
        }
    }

    /// <summary>
    /// Gives the fetch the plain void form that the events call; nobody waits for it.
    /// </summary>
    private async void Update() => await UpdateFriendsFromServerAsync();

    private bool IsUpdateDue()
    {
        // The stored time is read only while memory has none. A missing key yields long.MinValue,
        // which fails the test for 0 or more, as does any negative number, which FromFileTimeUtc
        // would refuse with an exception.
        if (lastSuccessfulUpdate == null
            && PersistenceService.Get(UpdateTimeKey, scope: PersistenceScope.Device, defaultValue: long.MinValue) is >= 0 and long stored)
            lastSuccessfulUpdate = DateTime.FromFileTimeUtc(stored);
        // With no known time an update is due. The absolute difference is used, so a clock set
        // back by a day counts as a day gone by and doesn't block updates until it catches up.
        // With an interval of 3600, 3600 seconds are too few and 3601 are enough.
        return lastSuccessfulUpdate is not { } last || (Clock.UtcNow - last).Duration().TotalSeconds > LoadFriendsInterval;
    }
}
