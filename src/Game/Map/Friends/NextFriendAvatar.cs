/*
 * Asks in each update which friend to show, and acts only when the answer differs from
 * displayingFriend. A new friend has the picture loaded and then faded in; null fades the canvas
 * out. The field is also what a finished download is checked against, so it has to be set before
 * the download starts.
 */
using Engine.Animation;
using Engine.Drawing;
using Engine.Interface;
using Game.Accounts.Friends;

namespace Game.Map.Friends;

/// <summary>While the pin is in view, shows the next friend ahead whose level is not.</summary>
public sealed class NextFriendAvatar : Behaviour
{
    private const float FadeSeconds = 0.3f;

    [Field] private SagaMap sagaMap;
    [Field] private RawImage nextFriendAvatar;
    [Field] private CanvasGroup nextFriendCanvas;

    private FacebookFriend displayingFriend;

    protected override void Initialize() => nextFriendCanvas.Alpha = 0;

    protected override void Update()
    {
        FacebookFriend next = FindNextFriend();
        if (next == displayingFriend) return;
        displayingFriend = next;
        if (next != null) ShowNextFriendAsync(next);
        else FadeTo(0);
    }

    private FacebookFriend FindNextFriend()
    {
        if (!FacebookFriendsService.Instance.TryGetNextFriend(out FacebookFriend next) || !sagaMap.IsPlayerPinVisible) return null;
        int level = next.Level + 1;
        return !sagaMap.IsLevelLauncherVisibleOnSagaMap(level, 0) && sagaMap.IsLevelLauncherAhead(level) ? next : null;
    }

    private async void ShowNextFriendAsync(FacebookFriend friend)
    {
        Texture picture = await friend.GetProfilePictureAsync();
        // The wait can outlast this object or the friend's turn. A picture that comes too late is
        // dropped, so a slow download can't replace that of a newer friend.
        if (nextFriendAvatar == null || displayingFriend != friend) return;
        nextFriendAvatar.Texture = picture;
        FadeTo(1);
    }

    private void FadeTo(float alpha)
    {
        // Ends a fade that is still under way, so that two don't pull at the same alpha.
        Tween.KillAll(nextFriendCanvas);
        nextFriendCanvas.FadeTo(alpha, FadeSeconds);
    }
}
