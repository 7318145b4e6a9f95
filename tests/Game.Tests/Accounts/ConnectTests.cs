using Engine.Content;
using Engine.Scenes;
using Game.Accounts.Backend;
using Game.App;
using Game.Core;
using Game.Persistence;
using Game.States;
using Game.Tests.Analytics;
using Game.Tests.Map;
using Game.Variables;
using Game.Variables.Commands;
using Services.StandIns;
using Xunit;

namespace Game.Tests.Accounts;

public sealed class ConnectTests : Installations
{
    /// <summary>
    /// Read afresh at each use, so one comparison covers login, name and picture as they are at
    /// that moment.
    /// </summary>
    private static (bool, string, bool HasPicture) Profile =>
        (Library.Get<BoolVariable>("IsLoggedInWithFacebook").Value, Player.PlayerName.Value, Player.ProfilePicture.Value != null);

    [Fact]
    public void ConnectingGivesNamePictureAndCoinsOnceAndTheyStayOffline()
    {
        Start("phone");
        Press("ConnectButton");
        Game.Play(1);
        Game.TakePicture("connect");
        Press("FacebookUpgradePopup/Main");
        Press("SignInSheet/Second");
        Press("SignInSheet/Continue");
        Game.PlayUntilShown("FacebookUpgradePopup/FlyingCoin");
        // The cached file is awaited as well, because the next start has no network and can show
        // the picture only from what this one has stored.
        Game.PlayUntil(() => Profile.HasPicture && !StateIdentifiers.FacebookUpgradeState.IsOpen && File.Exists(FolderOf("phone/pictureCache/1002")));
        Assert.Equal(((true, "Old Tobin", true), 400), (Profile, Progress.Coins));
        Assert.Null(PlayedGame.Find("ConnectButton"));

        Start("phone", ("Network", "offline"));
        Game.PlayUntil(static () => Profile.HasPicture);
        // Asks for the reward a second time. The balance has to stay at 400 and not become 800.
        Library.Get<Command>("AwardLoginReward").Execute();
        Assert.Equal(((true, "Old Tobin", true), 400), (Profile, Progress.Coins));
        Assert.Null(PlayedGame.Find("ConnectButton"));

        // The offline start had no session so far, and AwaitSync waits for one, so the network
        // must be back first.
        DeviceInfo.IsNetworkReachable = true;
        AwaitSync();
        Assert.Equal(["no-login", "facebook"], Collected.Flush("init").Select(static start => (string)start.Members["connected_accounts"][0]));
    }

    /// <summary>The network knows the player from the sign-in on, and the backend from the link on, whose reply may get lost.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void WhoseGameEndsWhileConnectingIsWelcomedAtTheNextStart(bool isLinked)
    {
        // Start waits for the first sync, so the game has its session before the backend turns
        // slow. With an hour's delay, no reply to the sign-in can arrive in the second played
        // before Quit.
        Start("phone");
        (Backend.Condition, Backend.SlowDelay) = (Condition.Slow, TimeSpan.FromHours(1));
        SignIn();
        Game.Play(1);
        Quit();
        if (isLinked)
        {
            CopyFolder("phone", "killed");
            Launch("phone");
            Game.PlayToMap();
            CopyFolder("killed", "phone");
        }
        // A reward given again at the second start could slip past its wait, which 400 coins from
        // before already meet. The third start would then begin with 800 and never meet it.
        for (int start = 0; start < 3; start++)
        {
            Launch("phone");
            Game.PlayToMap();
            Game.PlayUntil(static () => Progress.Coins == 400);
        }
    }

    /// <summary>Or it would bring the question of the two saves at each start.</summary>
    [Fact]
    public void TheWelcomeThatASaveLacksWaitsUntilThatSaveIsSettled()
    {
        Start("phone");
        Earn(level: 3, coins: 0);
        Sync();
        Connect();
        Library.Get<BoolVariable>("HasAwardedLoginReward").Value = false; // as if the game had ended before the welcome
        Sync();
        Start("laptop");
        // SignIn and not Connect, since the laptop's new save meets the phone's and Keep has to
        // answer the question.
        SignIn();
        Keep("Cloud");
        // Level 4 is won on the laptop and level 5 on the phone, each synced before the other
        // device starts. The laptop must end at level 5 unasked.
        for (int level = 4; level < 6; level++)
        {
            Earn(level, coins: 0);
            Sync();
            Later += TimeSpan.FromHours(1);
            Start(level == 4 ? "phone" : "laptop");
        }
        Game.Play(1);
        Assert.Equal((5, false), (Progress.Level, IsAsked));
    }

    [Fact]
    public void WhateverGoesWrongTheInvitationCanBeUsedAgain()
    {
        Start("phone", ("Backend", "offline"));
        SignIn(button: "Cancel");
        SignIn(button: "Fail");
        SignIn(); // not even a guest's session can be had

        // Press waits until a button is usable, so reaching the sheet again is itself the check
        // that the failed attempts left the invitation working.
        Press("FacebookUpgradePopup/Main");
        Press("SignInSheet/Cancel");
        DeviceInfo.IsNetworkReachable = false;
        // The game has to notice the loss before the network returns. No frame is played between
        // that return and the time service going offline.
        Game.PlayUntil(static () => !Library.Get<BoolVariable>("IsOnline").Value);
        DeviceInfo.IsNetworkReachable = true;
        Library.Get<StandIn>("Time").Condition = Condition.Offline;
        SignIn(); // the game counts as offline
        Press("FacebookUpgradePopup/Main");
        Press("SignInSheet/Cancel");

        Library.Get<StandIn>("Time").Condition = Backend.Condition = Condition.Working;
        AwaitSync();
        (Backend.Condition, Backend.SlowDelay) = (Condition.Slow, TimeSpan.FromHours(1));
        // Called directly, because the helper Sync would wait for the end of a sync that takes an
        // hour here.
        Syncs.Sync(forceSync: true);
        int tries = 0;
        Library.Get<ScriptableEvent>("OnLoggingIn").OnTriggered += () => tries++;
        SignIn(); // the backend's client is busy
        Press("FacebookUpgradePopup/Main");
        Press("SignInSheet/Cancel");
        Assert.Equal((4, (false, "", false)), (tries, Profile));
    }

    [Fact]
    public void WhoIsAskedAboutTwoSavesWhileConnectingIsConnectedAfterTheAnswer()
    {
        Start("phone");
        Earn(level: 3, coins: 0);
        Sync();
        ((AbstractPersistenceService)PersistenceService.Implementation).DeleteDomain("Wallet", PersistenceScope.User, null);
        Earn(level: 0, coins: 5);
        Press("ConnectButton");
        Press("FacebookUpgradePopup/Main");
        Game.PlayUntilShown("SignInSheet");
        Sync();
        Press("SignInSheet/First");
        Press("SignInSheet/Continue");
        Game.Play(8);
        Keep("Device");
        Game.PlayUntil(static () => Sessions.LinkedWithVaultra);
        // The device's save had level 0 and 5 coins, and the reward adds 400. The level 3 synced
        // earlier must not come back.
        Assert.Equal((0, 405), Progress);
    }

    [Theory]
    [InlineData(0, 1, 2)] // one more than the table says
    [InlineData(3, 0, 1)]
    public void AGuestWhoIsBackFromAMatchIsInvitedWithinTheLimits(int days, int suggestions, int invitations)
    {
        using PlayedGame game = PlayedGame.OnMap(PlayedMap.NoQuietReturns, ("configuration/Production/table_suggestFacebookLoginSettings.json", $$"""
            [{ "key": "settings", "minimumSessions": 1, "minimumMaxUnlockedLevel": 0, "minimumCoins": 1000,
               "minimumDaysInterval": {{days}}, "maximumSuggestions": {{suggestions}} }]
            """));
        game.FramesPerSecond = 12;
        int shown = 0;
        StateMachine.SubscribeToStateEnter(StateIdentifiers.FacebookUpgradeState, () => shown++);
        // Plays one match more than invitations are expected, for example three matches for two,
        // so that the last return shows that the limit holds.
        for (int matches = 0; matches <= invitations; matches++)
        {
            SceneManager.Load("Gameplay");
            game.PlayUntil(static () => StateIdentifiers.GameplayState.IsOpen);
            SceneManager.Load("Map");
            // The menu can be open while the transition still loads, so both are awaited before
            // the next scene change.
            game.PlayUntil(static () => StateIdentifiers.MainMenuState.IsOpen && !Library.Get<SceneLoaderTransition>("Gameplay->Map").IsLoading);
            game.PlayUntilFree();
            game.Play(0.5);
        }
        Assert.Equal(invitations, shown);
    }

    [Fact]
    public void WhoLeavesTheInvitationEarlyIsStillWelcomedAndAnAccountTakesOnlyOneLoginOfAKind()
    {
        Start("phone");
        Library.Get<ScriptableEvent>("OnLoggingIn").OnTriggered += LeaveInvitation;
        SignIn();
        Game.PlayUntil(static () => Progress.Coins == 400);

        // Has to go before the next sign-in, or the invitation would close again as soon as the
        // login begins.
        Library.Get<ScriptableEvent>("OnLoggingIn").OnTriggered -= LeaveInvitation;
        Sessions.FbLoginModule.Logout();
        SignIn("Second");
        Press("AccountAlreadyAssociatedPopup/Main");
        // The second login is ended, while the session with the backend outlives the refusal.
        Assert.False(Sessions.FbLoginModule.IsLoggedIn());
        Assert.True(VaultraService.HasSession);

        static void LeaveInvitation() => StateIdentifiers.FacebookUpgradeState.Exit();
    }

    /// <summary>
    /// Quits first, so that no running game writes to either folder, and empties the target, so
    /// that none of its old files mix with the copy.
    /// </summary>
    private void CopyFolder(string from, string to)
    {
        Quit();
        if (Directory.Exists(FolderOf(to))) Directory.Delete(FolderOf(to), true);
        Folders.Copy(FolderOf(from), FolderOf(to));
    }
}
