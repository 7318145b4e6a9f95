using System.Collections;
using Game.App;
using Game.Core;
using Game.Debug;

namespace Game.Accounts.Friends;

/// <summary>Brings the list of friends up to date.</summary>
[DebuggableClass("Friends List")]
public sealed class LoadFriendsOperation : LoadOperation
{
    protected override IEnumerator LoadInternalEnumerator() => FacebookFriendsService.Instance.UpdateFriendsFromServerAsync().AsCoroutine();
}
