/*
 * Checks the friends on the map: where their pictures stand, how they compare with the player, and
 * how their data is read and stored. Some tests connect installations to the shared backend, so
 * that one player's synced progress reaches another. Others start offline and hand a list straight
 * to the friends service, which gives exact control over levels and ids. What is shown is read
 * from the active pictures on the map, after the game has played until they or the avatar at the
 * edge have settled.
 */
using Engine.Content;
using Engine.Drawing;
using Engine.Interface;
using Engine.Objects;
using Engine.Tests;
using Game.Accounts.Backend;
using Game.Accounts.Facebook;
using Game.Accounts.Friends;
using Game.Map.Friends;
using Game.Map.Scrolling;
using Game.States;
using Game.Tests.Map;
using Game.Variables;
using Xunit;

namespace Game.Tests.Accounts;

public sealed class FriendsTests : Installations
{
    private static FacebookFriendsService Friends => FacebookFriendsService.Instance;

    /// <summary>
    /// Evaluated anew at each use, so it follows the map as pictures come and go.
    /// </summary>
    private static IEnumerable<SagaMapFriendGUI> OnMap => Loaded.All<SagaMapFriendGUI>().Where(static picture => picture.IsActiveAndEnabled);

    [Fact]
    public void FriendsStandWhereTheirOwnGameSaysAndCanBeComparedAlsoOffline()
    {
        // This player goes first and syncs, so that the backend has his level and numbers before
        // his friend asks for them.
        Start("tobin");
        Connect("Second");
        Library.Get<IntVariable>("TotalStars").Value = 3;
        Library.Get<IntVariable>("BallsPotted").Value = 212;
        Earn(level: 1, coins: 0);
        Sync();

        Start("mara");
        Library.Get<IntVariable>("TotalStars").Value = 3;
        Library.Get<IntVariable>("CushionShots").Value = 19;
        Connect();
        AwaitPictureOf("Old Tobin");
        Game.TakePicture("map-friends");
        Assert.DoesNotContain(OnMap, static picture => picture.FacebookFriend.Name == "Mara Quill");
        // The offline start below can show his picture only if this file has been written.
        Game.PlayUntil(() => File.Exists(FolderOf("mara/pictureCache/1002")));

        Start("mara", ("Network", "offline"));
        SagaMapFriendGUI tobin = AwaitPictureOf("Old Tobin");
        Assert.Equal(1, tobin.FacebookFriend.PublicProgression.MaximumUnlockedLevel);
        // Gives the picture a name of its own, so that the path in the next line finds this
        // friend's frame.
        tobin.SceneObject.Name = "Tobin";
        Press("Tobin/Frame");
        Press("ComparisonPopup/Skip");
        // Each row gives the left player, then the right, with a mark for who is ahead. Equal
        // stars mark neither; 0 against 212 marks the right and 19 against 0 the left.
        Assert.Equal(
            [("3", false), ("3", false), ("0", false), ("212", true), ("19", true), ("0", false)], [.. Row("Stars"), .. Row("Potted"), .. Row("Cushion")]);
        Assert.Equal(("Mara Quill", "Old Tobin"), (TextOf("Left/Person"), TextOf("Right/Person")));
        Game.Play(0.5);
        Game.TakePicture("comparison");

        Sessions.FbLoginModule.Logout();
        Assert.Empty(OnMap);
    }

    [Fact]
    public void AListThatArrivesBetweenTwoSessionsIsTaken()
    {
        Start("phone");
        // Begins another session with a refused login at the moment of linking, so that the list
        // of friends comes in between. It has to be attached before the sign-in.
        Sessions.OnNonGuestAccountLinkedWithVaultraEvent += static () => VaultraService.CreateSessionAsync(LoginType.Google, "refused");
        SignIn();
        AwaitPictureOf("Sefa Lark");
    }

    [Fact]
    public void FriendsMakeRoomForThePinAndTheNextOneShowsAtTheEdge()
    {
        Start("phone", ("Network", "offline"));
        // Five friends share level 0, and the others stand at 9, 2 and 3.
        Friends.AddOrUpdateFriends([.. "abcde".Select(static name => new FacebookFriend($"{name}", $"{name}", 0)),
            new("far", "far", 9), new("near", "near", 2), new("box", "box", 3)], true);
        Game.PlayUntil(static () => PlayedGame.Find("NextFriendAvatar").GetComponent<CanvasGroup>().Alpha == 1);
        // Of the five at level 0 only three are shown, each at a height of its own, and the one at
        // level 3 is not shown. The distant friend is left out, as the avatar at the edge stands
        // for him.
        Assert.Equal(
            [("a", 150), ("b", 520), ("c", 440), ("near", 175)],
            OnMap.Where(static picture => picture.FacebookFriend.Name != "far").Select(HeightOf).Order());

        // The same id replaces the entry, so the friend moves from level 9 to 1 and the avatar at
        // the edge has to fade.
        Friends.AddOrUpdateFriend(new("far", "far", 1));
        Game.PlayUntil(static () => PlayedGame.Find("NextFriendAvatar").GetComponent<CanvasGroup>().Alpha == 0);

        static (string, float) HeightOf(SagaMapFriendGUI picture) =>
            (picture.FacebookFriend.Name, ((UIRect)picture.GetComponentInChildren<Button>().Transform.Parent).AnchoredPosition.Y);
    }

    /// <param name="reached">The own level: one from where the last stop is out of sight, and that stop itself.</param>
    [Theory]
    [InlineData(30)]
    [InlineData(36)]
    public void WhoHasWonTheLastLevelStaysAtItsStop(int reached)
    {
        // Launch returns before the map is awaited, so StartAt can set the level first.
        Launch("phone", ("Network", "offline"));
        Game.StartAt(reached);
        Game.PlayUntil(static () => StateIdentifiers.MainMenuState.IsOpen);
        Game.PlayUntilFree();
        Friends.AddOrUpdateFriends([.. "abc".Select(static name => new FacebookFriend($"{name}", $"{name}", 36)), new("d", "d", 35)], true);
        // From level 30 the last stop has to be scrolled to. At 36 the map is there already, and
        // no scrolling may be needed.
        if (reached < 36)
        {
            Game.PlayUntil(static () => PlayedGame.Find("NextFriendAvatar").GetComponent<CanvasGroup>().Alpha == 1);
            Loaded.First<SagaMapScrollRect>().ScrollInstantlyTo(float.MaxValue);
        }
        Game.Play(1);
        Game.TakePicture($"map-friends-at-the-end-{reached}");
        // The friend at level 35 must not appear beside the three who have reached 36.
        Assert.Equal(["a", "b", "c"], OnMap.Select(static picture => picture.FacebookFriend.Name).Order());
    }

    [Fact]
    public void AnIdFromTheServerLeadsToNoOtherFileOrQuery()
    {
        Start("phone", ("Network", "offline"));
        RecordingNetwork network = new();
        SocialSdk.Implementation = network;
        // With this folder in place, the id used as a plain path would lead to the file device-id
        // beside it.
        Directory.CreateDirectory(FolderOf("phone/pictureCache"));
        Friends.AddOrUpdateFriends(FacebookFriend.ReadList("""[{"id":"../device-id","name":"a"},{"id":"../device-id","name":"b","other":1}]"""), true);

        Assert.True(Friends.TryGetFriendByID("../device-id", out FacebookFriend friend));
        // The later of two entries with one id wins, and missing progress reads as level 0.
        Assert.Equal(("b", 0), (friend.Name, friend.PublicProgression.MaximumUnlockedLevel));
        Task<Texture> picture = friend.GetProfilePictureAsync();
        // A width of 1 identifies the picture that the recording network hands out.
        Game.PlayUntil(() => picture is { IsCompleted: true, Result.Width: 1 });
        Assert.Equal(["%2E%2E%2Fdevice-id/picture?type=square&height=128&width=128"], network.Queries);
        // A picture written over this file would change its length of 32 characters.
        Assert.Equal(32, File.ReadAllText(FolderOf("phone/device-id")).Length);
    }

    [Fact]
    public void AFriendWhoCannotBeReadIsLeftOutAndAnEndlessNameIsCut()
    {
        using TestRun game = new();
        string list = $$"""[null, {"id":"1","name":"a"}, {"id":{},"name":"b"}, 7, {"id":"2","name":"c{{string.Concat(Enumerable.Repeat("🎱", 100_000))}}"}, {"id":"3","public_progression":5}]""";
        // The null, the number, the object as id and the progress that is no object each drop
        // their entry alone. The name keeps 50 symbols, the c and 49 balls, although each ball
        // takes two chars in a string; a cut by chars would leave fewer.
        Assert.Equal([("1", "a"), ("2", "c" + string.Concat(Enumerable.Repeat("🎱", 49)))], FacebookFriend.ReadList(list).Select(static friend => (friend.ID, friend.Name)));
    }

    private static (string, bool IsAhead)[] Row(string row) =>
        [.. from side in new[] { "Left", "Right" } select (TextOf($"{side}/{row}/Number"), PlayedGame.Find($"{side}/{row}").GetComponent<Image>().Enabled)];

    private SagaMapFriendGUI AwaitPictureOf(string name)
    {
        // Waits for the real picture and not the fallback, and for a menu that nothing covers, so
        // that callers can press it at once.
        Game.PlayUntil(() => OnMap.Any(IsShown) && StateIdentifiers.MainMenuState.IsFocused);
        // Also fails if the same friend stands on the map twice.
        return OnMap.Single(IsShown);

        bool IsShown(SagaMapFriendGUI picture) =>
            picture.FacebookFriend.Name == name && picture.GetComponentInChildren<RawImage>().Texture != Friends.GetFallbackProfilePictureTexture();
    }

    private sealed class RecordingNetwork : ISocialSdk
    {
        public List<string> Queries { get; } = [];
        /// <summary>
        /// True from the beginning, because Init never reports its completion.
        /// </summary>
        public bool IsInitialized => true;
        public AccessToken CurrentAccessToken => null;

        public void Init(string appId, Action onInitComplete, Action<bool> onHide) { }
        public void ActivateApp() { }
        public void LogInWithReadPermissions(string[] permissions, Action<SocialResult> callback) { }
        public void LogOut() { }

        /// <summary>
        /// Answers before it returns, so the query is recorded and the picture delivered in one
        /// call.
        /// </summary>
        public void GraphGet(string query, Action<SocialResult> callback)
        {
            Queries.Add(query);
            callback(new() { Texture = Texture.FromPixels(1, 1, [default]) });
        }
    }
}
