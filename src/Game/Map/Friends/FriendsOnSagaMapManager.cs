/*
 * Friends' pictures follow the launchers: SagaMap's shown and hidden events add and remove them,
 * drawing on a pool filled at the start. A dictionary remembers the pictures of each shown
 * launcher, so that a changed friends list can rebuild them all in place.
 */
using Engine.Drawing;
using Game.Accounts.Friends;
using Game.Core.Pools;
using Game.Map.Rewards;

namespace Game.Map.Friends;

/// <summary>Puts friends above the launchers of the levels that they have reached.</summary>
public sealed class FriendsOnSagaMapManager : Behaviour
{
    private const float FriendsGUIHeight = 162.5f;
    private const int PoolSize = 20;

    [Field] private SagaMap sagaMap;
    [Field] private SagaMapFriendGUI sagaMapFriendGUITemplate;
    [Field] private Transform friendsGUIRoot;
    [Field] private MidCityRewardManager midCityRewardManager;

    /// <summary>Every launcher that is shown, also those without friends.</summary>
    private readonly Dictionary<LevelLauncherData, List<SagaMapFriendGUI>> launcherDataToFriends = [];

    private static FacebookFriendsService Service => FacebookFriendsService.Instance;

    protected override void Initialize()
    {
        SimplePool.Preload(sagaMapFriendGUITemplate, PoolSize, SceneObject.Scene, allowDestroying: true);
        sagaMap.OnLevelLauncherShownEvent += AddFriendsToLevel;
        sagaMap.OnLevelLauncherHiddenEvent += RemoveFriendsFromLevel;
        Service.OnFriendsChanged += ShowAnew;
        // The service is reached through a static instance, so without this it could go on calling
        // a map that has ended.
        Life.AtEnd(() => Service.OnFriendsChanged -= ShowAnew);
    }

    /// <summary>
    /// On a screen 1920 high the limit is 960, so a launcher fits a picture up to a Y of 797.5.
    /// </summary>
    private static bool CanFitFriendsGUI(LevelLauncherData slot) => slot.Position.Y + FriendsGUIHeight <= Screen.Height / 2;

    private void AddFriendsToLevel(LevelLauncherData slot)
    {
        // The entry is made before the checks below, so a launcher without pictures is still
        // revisited by ShowAnew.
        List<SagaMapFriendGUI> pictures = launcherDataToFriends[slot] = [];
        int level = slot.LevelSettings.LevelNumber;
        if (midCityRewardManager.HasAvailableRewardOnLevel(level + 1) || !CanFitFriendsGUI(slot)) return;
        List<FacebookFriend> friends = Service.GetFriendsOnLevel(level, Service.MaximumFriendsPerLevel);
        foreach (FacebookFriend friend in friends.Take(Service.MaximumFriendsPerLevel))
        {
            SagaMapFriendGUI picture = SimplePool.Spawn(sagaMapFriendGUITemplate, friendsGUIRoot);
            // The index counts down as pictures are added: three friends get 2, 1 and 0.
            picture.Initialize(slot, friend, friends.Count - 1 - pictures.Count);
            pictures.Add(picture);
        }
    }

    private void RemoveFriendsFromLevel(LevelLauncherData slot)
    {
        if (launcherDataToFriends.Remove(slot, out List<SagaMapFriendGUI> pictures)) pictures.ForEach(SimplePool.Despawn);
    }

    /// <summary>The map does not wait for the backend, so the list may come when it stands.</summary>
    private void ShowAnew()
    {
        // The keys are copied because the loop removes and adds entries of the same dictionary.
        foreach (LevelLauncherData slot in launcherDataToFriends.Keys.ToArray())
        {
            RemoveFriendsFromLevel(slot);
            AddFriendsToLevel(slot);
        }
    }
}
