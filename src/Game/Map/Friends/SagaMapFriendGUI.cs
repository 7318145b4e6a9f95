/*
 * Places one friend's picture over a launcher, and moves it as the player's pin comes and goes.
 * Initialize subscribes to three pin events of the launcher and OnDespawn takes the same three
 * off, so the calls must come in pairs. Each event sets playerPinIncoming and then works out
 * height and scale anew from the launcher, the pin and displayIndex. FacebookFriend also tells
 * whether a picture that has finished loading still belongs here.
 */
using System.Numerics;
using Engine.Animation;
using Engine.Drawing;
using Engine.Interface;
using Game.Accounts.Friends;
using Game.Core.Pools;

namespace Game.Map.Friends;

/// <summary>A friend's picture above a launcher. It makes room for the player's pin.</summary>
public sealed class SagaMapFriendGUI : InterfaceBehaviour, IOnDespawn
{
    private const float UsualScale = 0.6f;

    [Field] private RawImage profilePictureImage;
    [Field] private UIRect animationRoot;
    [Field] private float movementSpeed = 10;
    [Field] private Ease movementEase;
    [Field] private float scaleSpeed = 0.5f;
    [Field] private Ease scaleEase;
    [Field] private float delayBetweenItems = 0.08f;
    [Field] private float pinFinalScale = 0.5f;

    private LevelLauncher launcher;
    private int displayIndex;
    private bool playerPinIncoming;

    public FacebookFriend FacebookFriend { get; private set; }

    /// <param name="slot">Where the friend is.</param>
    /// <param name="friend">Who it is.</param>
    /// <param name="index">The place among the level's friends; 0 is in front.</param>
    public void Initialize(LevelLauncherData slot, FacebookFriend friend, int index)
    {
        (launcher, FacebookFriend, displayIndex, playerPinIncoming) = (slot.LevelLauncher, friend, index, false);
        // The slot must have its launcher by now; with null there, this line throws.
        launcher.OnPlayerPinLandEvent += OnPinMoved;
        launcher.OnPlayerPinLeftEvent += OnPinMoved;
        launcher.OnPlayerPinWillLandEvent += OnPinIncoming;
        UIRect.AnchoredPosition = slot.Position;
        UpdateVisualPosition(animated: false);
        ShowPicture(friend);
    }

    public void OnClick() => FacebookFriendsService.Instance.ComparePlayers(FacebookFriend);

    public void OnDespawn()
    {
        // Launchers are pooled too. One that kept these handlers would go on moving a picture that
        // has left it.
        launcher.OnPlayerPinLandEvent -= OnPinMoved;
        launcher.OnPlayerPinLeftEvent -= OnPinMoved;
        launcher.OnPlayerPinWillLandEvent -= OnPinIncoming;
        // Makes a picture that is still loading fail the check in ShowPicture.
        FacebookFriend = null;
    }

    /// <summary>
    /// Serves landing as well as leaving, because the launcher updates PlayerOnLauncher before it
    /// raises either event. After a landing that flag alone keeps the room free.
    /// </summary>
    private void OnPinMoved() => MakeRoom(false);
    private void OnPinIncoming() => MakeRoom(true);

    private void MakeRoom(bool isPinIncoming)
    {
        playerPinIncoming = isPinIncoming;
        UpdateVisualPosition(animated: true);
    }

    private void UpdateVisualPosition(bool animated)
    {
        // From one star on, the two front pictures stand higher: the first at 250 instead of 175
        // while there is no pin.
        bool hasStars = launcher.State > LevelLauncher.States.Star0;
        (float height, float scale) = (launcher.PlayerOnLauncher || playerPinIncoming, displayIndex) switch
        {
            (true, 0) => (hasStars ? 515 : 440, pinFinalScale),
            (true, 1) => (hasStars ? 595 : 520, pinFinalScale),
            (true, _) => (150, pinFinalScale),
            (false, 0) => (hasStars ? 250 : 175, UsualScale),
            (false, 1) => (hasStars ? 400 : 300, pinFinalScale),
            (false, _) => (150, UsualScale),
        };
        Vector2 place = new(0, height);
        Tween.KillAll(animationRoot);
        // Time is distance over speed, so longer ways take longer. Scaling works alike: from 0.6
        // to 0.5 at a speed of 0.5 takes 0.2 seconds. Pictures further back start later, the third
        // after 0.16 seconds with the default delay.
        animationRoot.SlideTo(place, Vector2.Distance(animationRoot.AnchoredPosition, place) / movementSpeed)
            .WithEase(movementEase).WithDelay(delayBetweenItems * displayIndex);
        animationRoot.ScaleTo(scale, Math.Abs(animationRoot.LocalScale.X - scale) / scaleSpeed).WithEase(scaleEase);
        // Jumps to the end at once, so that a reused picture doesn't slide in from its last place.
        if (!animated) Tween.CompleteAll(animationRoot);
    }

    private async void ShowPicture(FacebookFriend friend)
    {
        // Covers the previous friend's picture while the new one loads.
        profilePictureImage.Texture = FacebookFriendsService.Instance.GetFallbackProfilePictureTexture();
        Texture picture = await friend.GetProfilePictureAsync();
        if (profilePictureImage != null && FacebookFriend == friend) profilePictureImage.Texture = picture;
    }
}
