/*
 * Plays the whole game on one or more simulated devices that share a backend, and checks which
 * save survives offline play, damaged files, conflicts and restores. Start brings a named
 * installation up to the map, while Launch leaves the way there to the test, so that popups can be
 * met; the files of an installation stay between starts. Earn sets the level, even to a lower one,
 * and adds coins to the 200 of a new player. Sync then compares device and cloud, and Keep answers
 * the question if the two conflict. AskBackend and PutInCloud reach the cloud's copy without the
 * game.
 */
using System.Collections;
using System.Net;
using System.Net.Sockets;
using Engine.Content;
using Engine.Objects;
using Engine.Scenes;
using Game.Accounts.Backend;
using Game.Ads.Consent;
using Game.Core;
using Game.Economy;
using Game.Economy.Lives;
using Game.Economy.Wallets;
using Game.Localization;
using Game.Matches;
using Game.Matches.Rules;
using Game.Persistence;
using Game.Promotions;
using Game.Promotions.Offers;
using Game.Shot;
using Game.States;
using Game.Tests.Map;
using Game.Users;
using Game.Variables;
using Services.Ads;
using Services.StandIns;
using Xunit;

namespace Game.Tests.Accounts;

/// <summary>Nothing that was earned is lost, unless the player chose the other save.</summary>
public sealed class CloudSaveTests : Installations
{
    [Fact]
    public void WhatWasPlayedWithoutABackendGoesOnAsTheFirstGuests()
    {
        Start("phone", ("Backend", "offline"));
        Earn(level: 4, coins: 50);
        // Without a backend there is no user, so this progress is saved under no account and has
        // to be carried over to the first guest.
        Assert.Null(UserService.User);

        Start("phone");
        string guest = UserService.User.UserId;
        // 250 is the 200 of a new player and the 50 earned offline.
        Assert.Equal((4, 250), Progress);
        Earn(level: 5, coins: 10);

        Start("phone", ("Network", "offline"));
        Assert.Equal((guest, (5, 260)), (UserService.User.UserId, Progress));
    }

    /// <summary>What was played before there was an account lies beside the user's own files, and must not come back.</summary>
    [Theory]
    [InlineData("vaultra/ds")]
    [InlineData("vaultra/ds", "_/ds")]
    [InlineData("vaultra/ds", "vaultra/u?s")]
    public void ProgressIsFoundThoughTheNoteOfWhoPlaysIsDamaged(params string[] files)
    {
        // Two layers of progress are laid down: level 3 before there is an account, then level 5
        // with 60 coins in the user's own files. Falling back to the wrong layer would show as (3,
        // 200).
        Start("phone", ("Backend", "offline"));
        Earn(level: 3, coins: 0);
        Start("phone");
        string user = UserService.User.UserId;
        Start("phone", ("Network", "offline"));
        Earn(level: 5, coins: 60);
        Quit();
        // The files are emptied, not deleted, so that they count as damaged. The question mark
        // takes the user's id, which is known only after the login.
        foreach (string file in files) File.WriteAllBytes(FolderOf("phone/cv1/" + file.Replace("?", user)), []);
        // Without a network the cloud cannot help, so the right user must be found from the disk
        // alone.
        Launch("phone", ("Network", "offline"));
        Game.ExpectErrors("damaged", "decrypt");
        Press("SaveDamagedPopup/Main");
        Game.PlayToMap();
        Assert.Equal((5, 260), Progress);

        Start("phone");
        Assert.Equal(((5, 260), false), (Progress, IsAsked));
    }

    [Fact]
    public void TwoInstallationsAreComparedAndTheChosenSaveStays()
    {
        Start("phone");
        // The language belongs to the save, so the laptop must speak Spanish once it has taken the
        // phone's.
        Library.Get<StringVariable>("CurrentLanguage").Value = "es";
        Earn(level: 3, coins: 660);
        Sync();
        Connect();
        // These 10 coins make the phone differ from what it last synced, which leads to the
        // question at its next start.
        Earn(level: 3, coins: 10); // of which the cloud does not know

        Start("laptop");
        GDPRService.Instance.SetTargetedAdsConsent(true);
        Earn(level: 1, coins: 1040);
        Connect();
        Press("SyncPopup/Cloud/Use");
        // The level figure is one higher than Progress.Level. The laptop has 200 + 1040 coins; the
        // cloud has 200 + 660, and 200 more for connecting.
        Assert.Equal(("2", "1 240", "4", "1 060"), (Figure("Device/Levels"), Figure("Device/Coins"), Figure("Cloud/Levels"), Figure("Cloud/Coins")));
        // Going back from the confirmation must lead to the same question with nothing taken yet.
        Press("SyncConfirmationPopup/Back");
        Game.PlayUntil(static () => StateIdentifiers.SyncPopupState.IsFocused);
        Game.TakePicture("sync");
        Press("SyncPopup/Close");
        // Closing the popup leaves both saves as they are. The next sync has to wait until the
        // client allows one again.
        Game.PlayUntil(static () => Syncs.CanSync(forceSync: true));
        Assert.Equal((1, 1240), Progress);

        Sync();
        Keep("Cloud");
        Assert.Equal(((3, 1060), "1 060", "es"), (Progress, TextOf("Coins/Amount"), LocalizationService.CurrentLanguage));
        // Consent was given on the laptop, but the chosen save comes from the phone, where it was
        // not, and the ads must be told so.
        Assert.Equal(("Mara Quill", "false"), (Player.PlayerName.Value, Library.Get<FilmsStandIn>("Films").Metadata["gdpr.consent"]));
        // Now the cloud has moved on to level 6 while the phone holds its own 10 coins, so neither
        // side can simply win.
        Earn(level: 6, coins: 0);
        Sync();

        Start("phone");
        Keep("Device");
        Start("phone");
        // 1060 and the 10 unsynced coins. The second start asks nothing, because keeping the
        // device's save has settled the matter.
        Assert.Equal(((3, 1070), false), (Progress, IsAsked));
    }

    /// <summary>From the first session to the restore, each state of the disk is taken for the last, and the game is started from it.</summary>
    [Fact(Explicit = true)]
    public void NoKillOnTheWayToAnotherAccountLosesEitherSave()
    {
        Start("phone");
        Connect();
        Earn(level: 3, coins: 0);
        Sync();
        Start("laptop", ("Backend", "offline"));
        Earn(level: 1, coins: 33);

        List<string> kills = [];
        // Launch, not Start, because the recorder has to run before the first session is created.
        Launch("laptop");
        CoroutineSurrogate.StartCoroutine(KeepEachChange("laptop", kills));
        Game.PlayToMap();
        AwaitSync();
        Connect();
        Keep("Cloud");

        List<(int, long)> found = [];
        foreach (string kill in kills)
        {
            // Each copy is an installation of its own, so it goes on as the device would after a
            // kill at that moment.
            Start(kill);
            found.Add(Progress);
            // Either both saves are still there and the question offers them, or the cloud's has
            // already been taken whole. Nothing in between is accepted.
            if (IsAsked) Assert.Equal(("2", "4"), (Figure("Device/Levels"), Figure("Cloud/Levels")));
            else Assert.Equal((3, 400), Progress);
        }
        // Distinct keeps the order of first appearance, so the laptop's own save must come first,
        // and no mixture such as (3, 233) may turn up.
        Assert.Equal([(1, 233), (3, 400)], found.Distinct());
    }

    [Fact]
    public void TheBackendAnswersTheSameOverASocket()
    {
        using TcpListener free = new(IPAddress.Loopback, 0);
        // HttpListener needs a definite port, so one is borrowed from the system and released
        // again before the server takes it.
        free.Start();
        string address = $"http://{free.LocalEndpoint}/";
        free.Stop();
        using HttpListener server = new() { Prefixes = { address } };
        server.Start();
        Task.Run(() => Serve(server)).ContinueWith(static ended => ended.Exception); // it fails when the server closes

        // The address has to be set before the game starts and creates its client.
        Settings["Address.backend"] = address + "accounts/";
        Start("phone");
        Connect();
        Earn(level: 3, coins: 0);
        Sync();
        ForgetTheAgreement();
        // Sets the device back to level 0, so that it differs from the cloud's level 3 and the
        // choice can be seen in the result.
        Earn(level: 0, coins: 0);
        Sync();
        Keep("Cloud");
        Assert.Equal((3, 400), Progress);
    }

    [Fact]
    public void TheCloudsCopyIsOfferedForALostFile()
    {
        Start("phone");
        Earn(level: 3, coins: 500);
        Sync();
        // The name holds the user's id, so it is read while the user is still logged in.
        string usersFile = $"u{UserService.User.UserId}s";
        Quit();
        // The game has quit by now; while running it could write the wallet again from memory.
        File.Delete(FolderOf("phone/cv1/Wallet/" + usersFile));
        Launch("phone");
        Press("SaveDamagedPopup/Main");
        AwaitSync();
        // Until the question is answered, a fresh wallet with five lives takes the place of the
        // lost one.
        Assert.Equal(5, Player.Wallet.Life.Value);
        Keep("Cloud");
        Assert.Equal((3, 700), Progress);

        Quit();
        // This time the progress is spoilt instead of the wallet, so the player looks like one who
        // has never played.
        File.WriteAllText(FolderOf($"phone/cv1/Corvane_Caromia/{usersFile}"), "not what it was");
        Launch("phone", ("Network", "offline"), withTutorial: true); // saves what is left, and must not forget the loss
        Game.ExpectErrors("damaged");
        Press("SaveDamagedPopup/Main");
        Game.PlayUntil(static () => StateIdentifiers.SagaMapState.IsOpen);

        LaunchIntoTheFirstLesson();
        // Closing the question must let the lesson go on under its own turn rule.
        Press("SyncPopup/Close");
        Game.PlayUntilShown("FirstLevelLesson");
        Assert.Same(Library.Get<TotalTurnsRule>("TotalTurnsTutorialRule"), MatchVariables.Instance.CurrentRuleset.Value.TurnRule);

        LaunchIntoTheFirstLesson();
        // Taking the cloud's save must instead lead out of the lesson and to the map, with the pin
        // at the restored level 3.
        Keep("Cloud");
        Game.PlayUntilFree();
        Assert.Equal(((3, 700), 3), (Progress, PlayedMap.Saga.PlayerPin.CurrentLevelLauncher.LevelNumber));
        Assert.True(ShotVariables.Instance.CanShowCueFrame.Value);
    }

    /// <summary>A fresh wallet can look like the lost one by all that the question shows.</summary>
    [Fact]
    public void AFreshWalletNeverReplacesTheClouds()
    {
        Start("phone");
        // The question shows levels and coins but not this helper, so a comparison by those
        // figures alone would miss the loss.
        Player.Wallet.Undo.Credit(9, null);
        long owned = Player.Wallet.Undo.Value;
        Sync();
        string wallet = FolderOf($"phone/cv1/Wallet/u{UserService.User.UserId}s");
        Quit();
        File.Delete(wallet);
        Launch("phone");
        Press("SaveDamagedPopup/Main");
        // The restore comes without a question, because a wallet known to be lost has no claim
        // against the cloud's.
        Game.PlayUntil(() => Player.Wallet.Undo.Value == owned);
        Assert.False(IsAsked);
    }

    /// <summary>Nobody could choose between two columns that are the same, so the save with more helpers stays.</summary>
    [Theory]
    [InlineData(1, 0, true)]
    [InlineData(1, 1, false)]
    [InlineData(0, 1, false)]
    public void TwoSavesWithTheSameFiguresMeet(int moreInTheCloud, int moreOnTheDevice, bool isCloudKept)
    {
        Start("phone");
        Connect();
        // With one more on each side, as in the second row, neither save has more helpers and the
        // device's stays.
        Player.Wallet.Undo.Credit(moreInTheCloud, null);
        BeginEndlessLives(secondsLate: 0);
        Sync();
        (long, long) cloud = Helpers();
        Start("laptop");
        // A tenth of a second must not count as a difference, or two clocks would be enough to
        // raise the question.
        BeginEndlessLives(secondsLate: 0.1);
        Earn(level: 0, coins: 200); // as much as the welcome gave on the other
        Player.Wallet.AimBoost.Credit(moreOnTheDevice, null);
        (long, long) device = Helpers();
        SignIn();
        // Leaves time for a question to appear, since its absence is what is checked.
        Game.Play(5);
        Assert.Equal((isCloudKept ? cloud : device, false), (Helpers(), IsAsked));

        static (long, long) Helpers() => (Player.Wallet.Undo.Value, Player.Wallet.AimBoost.Value);

        // At the same moment for both, but for what two clocks differ by.
        void BeginEndlessLives(double secondsLate) =>
            LivesService.Instance.AddModifier(new(seconds: 3600, Game.Host.StartedAt.AddSeconds(secondsLate), CombineOperation.Add));
    }

    [Fact]
    public void AnEarlierSaveThatComesBackInTheCloudIsNotFollowedUnasked()
    {
        Start("phone");
        Earn(level: 1, coins: 0);
        Sync();
        // Taken at level 1, to be put back once the cloud has reached level 3.
        Dictionary<string, object> earlier = AskBackend(HttpMethod.Get);
        Player.ToursData.SetStars("World1Tour1", 0, 3, keepMaximum: true);
        Earn(level: 3, coins: 0);
        Sync();
        PutInCloud(earlier);
        // The device has not changed since its last sync, so a changed cloud would normally be
        // followed. This one holds less than was synced before, so the player is asked.
        Sync();
        Game.PlayUntilShown("SyncPopup");
        Assert.Equal(("4", "2"), (Figure("Device/Levels"), Figure("Cloud/Levels")));
    }

    [Fact]
    public void AWalletFromBeforeACueWasBoughtIsNotFollowedUnasked()
    {
        Start("phone");
        Dictionary<string, object> earlier = AskBackend(HttpMethod.Get);
        IChangeableWallet wallet = (IChangeableWallet)WalletServiceProvider.Implementation;
        // Nothing is debited, so the coins stay equal and the cue is all that the earlier save
        // lacks.
        wallet.DebitAndCredit([], [new(EconomyWrapper.GetProduct("cue:ruby"), 1)], out _);
        Sync();
        PutInCloud(earlier);
        Sync();
        Game.PlayUntilShown("SyncPopup");
    }

    [Fact]
    public void TheQuestionWaitsForAPurchaseAndCountsWhatComesBeforeTheAnswer()
    {
        Start("phone");
        Earn(level: 3, coins: 0);
        Sync();
        ForgetTheAgreement();
        // The transaction ends only after a press in the sheet, so it is not awaited here.
        _ = EconomyWrapper.PerformTransaction("shop_coins_handful");
        Game.PlayUntilShown("StoreSheet");
        Earn(level: 1, coins: 0);
        // Begins a sync without waiting for its end, since the open sheet holds the question back.
        Syncs.Sync(forceSync: true);
        Game.Play(2);
        Assert.False(IsAsked);
        Press("StoreSheet/Buy");
        Game.PlayUntil(static () => IsAsked);
        string coins = Progress.Coins.ToString();
        // The purchase has to be in the wallet before the question counts the coins, so the figure
        // must be above the first 200.
        Assert.NotEqual("200", coins);
        Assert.Equal(coins, Figure("Device/Coins"));

        // These coins come after the figures were drawn. The confirmation must then not restore at
        // once, but show the question again with the new sum.
        Player.Wallet.Coins.Credit(50, null);
        Press("SyncPopup/Cloud/Use");
        Press("SyncConfirmationPopup/Main");
        Game.Play(1);
        Assert.Equal((Progress.Coins.ToString(), 1), (Figure("Device/Coins"), Progress.Level));
        Keep("Cloud");
        Assert.Equal((3, 200), Progress);
    }

    [Theory]
    [InlineData("progression", "maximumUnlockedLevel", "{ torn")]
    [InlineData("wallet", "coin", "AgEC")]
    public void AGarbledSaveInTheCloudIsNotTakenEvenInPart(string participant, string key, string garbage)
    {
        Start("phone");
        Earn(level: 3, coins: 500);
        IVaultraable source = participant == "wallet" ? (IVaultraable)WalletServiceProvider.Implementation : Player;
        // Takes the place of the sound source under the same id, so that the upload contains one
        // spoilt entry.
        VaultraService.RegisterVaultraable(new Garbled(source, key, garbage));
        Sync();
        // The sound source must be back before the restore, since the wrapper ignores whatever is
        // restored to it.
        VaultraService.RegisterVaultraable(source);

        ForgetTheAgreement();
        Earn(level: 1, coins: 5);
        Sync();
        Game.ExpectErrors("Exception");
        Press("SyncPopup/Cloud/Use");
        Press("SyncConfirmationPopup/Main");
        Press("GenericErrorPopup/Main");
        // The other participant's data is sound, yet none of it may be applied: the level stays 1,
        // and the coins are 200 + 500 + 5.
        Assert.Equal((1, 705), Progress);
    }

    /// <summary>The game must not start anew with it again and again.</summary>
    [Fact]
    public void AGarbledSaveThatNobodyAskedForIsTriedOnlyOnce()
    {
        Start("phone");
        IVaultraable wallet = (IVaultraable)WalletServiceProvider.Implementation;
        VaultraService.RegisterVaultraable(new Garbled(wallet, "coin", "AgEC"));
        Sync();
        // Keeps the spoilt save, so that it can return after a sound one has been synced.
        Dictionary<string, object> garbled = AskBackend(HttpMethod.Get);
        VaultraService.RegisterVaultraable(wallet);
        Earn(level: 0, coins: 5);
        Sync();
        PutInCloud(garbled);
        Game.ExpectErrors("Exception");
        // Only the cloud has changed, so it is followed unasked. That fails, and the next attempt
        // must ask the player instead of restoring again.
        Syncs.Sync(forceSync: true);
        Press("GenericErrorPopup/Main");
        Game.PlayUntilShown("SyncPopup");
        Keep("Device");
        Start("phone");
        Assert.Equal(((0, 205), false), (Progress, IsAsked));
    }

    [Fact]
    public void APrizeOfTheStarRoadIsSentAtOnceAndNoQuestionCoversAShot()
    {
        Start("phone");
        Earn(level: 3, coins: 0);
        Player.StarRoadData.SetStarRoadCollectedPrizeId(1);
        // One frame is enough to notice the prize, and AwaitSync waits for an upload that the test
        // did not request.
        Game.Frame();
        AwaitSync();
        Quit();
        // Removes the saved data but not the device-id file beside it, so the installation keeps
        // its identity.
        Directory.Delete(Path.Combine(FolderOf("phone"), "cv1"), true);

        Start("phone", ("Network", "offline"));
        SceneManager.Load("Gameplay");
        Game.PlayUntil(static () => MatchVariables.Instance.TurnPrepared.Value);
        // The conflict is found while a shot is under way, and the question has to wait for its
        // end.
        MatchVariables.Instance.OngoingShot.Value = true;
        DeviceInfo.IsNetworkReachable = true;
        Game.PlayUntil(static () => Library.Get<BoolVariable>("HasSyncConflict").Value);
        Game.Play(1);
        Assert.False(IsAsked);
        MatchVariables.Instance.OngoingShot.Value = false;
        Game.PlayUntil(static () => IsAsked);
        SceneManager.Load("Gameplay"); // takes the popup away, but not the question
        Game.Play(0.1);
        Keep("Cloud");
        Assert.Equal(3, Progress.Level);
    }

    [Fact]
    public void TheGameCatchesUpWhenTheBackendReturns()
    {
        Start("phone", ("Backend", "failing"));
        IWallet wallet = WalletServiceProvider.Implementation;
        Earn(level: 2, coins: 0);
        // The backend recovers while the game runs. Coming back to the map must be enough to log
        // in and upload.
        Backend.Condition = Condition.Working;
        ComeBackToTheMap();
        Assert.All(PromoSystem.Instance.Offers, static offer => // the first guest has taken them along too
            Assert.True(StorageUtils.LoadFromDisk(offer.Config.OfferName, offer.Config.CampaignId, out Offer _)));

        Backend.Condition = Condition.Offline;
        Game.Host.Advance(3600); // the session runs out, and cannot be renewed
        Sync();
        Assert.False(VaultraService.HasSession);
        Earn(level: 3, coins: 0);
        Backend.Condition = Condition.Working;
        ComeBackToTheMap();

        WalletServiceProvider.Implementation = DataAsset.Create<WalletDefaultImpl>(); // as after a start that went wrong
        // Were this level uploaded together with the fresh wallet, the cloud would show 6 below.
        // It must still show 4, which stands for level 3.
        Player.MaximumUnlockedLevel.Value = 5;
        Sync();
        WalletServiceProvider.Implementation = wallet;

        ForgetTheAgreement();
        Earn(level: 0, coins: 0);
        Sync();
        Game.PlayUntilShown("SyncPopup");
        Assert.Equal("4", Figure("Cloud/Levels"));
    }

    private static string Figure(string row) => TextOf($"SyncPopup/{row}/Value");

    /// <summary>The next sync asks, as it does after a lost file.</summary>
    private static void ForgetTheAgreement() =>
        ((AbstractPersistenceService)PersistenceService.Implementation).DeleteDomain("Wallet", PersistenceScope.User, null);

    /// <summary>
    /// Passes each request from the socket to the simulated backend and its answer back, so both
    /// ways of reaching it run the same logic. The loop ends when GetContextAsync throws on the
    /// closed listener.
    /// </summary>
    private static async Task Serve(HttpListener server)
    {
        while (await server.GetContextAsync() is { Request: var asked, Response: var reply })
        {
            using HttpRequestMessage request = new(new(asked.HttpMethod), asked.Url) { Content = new StreamContent(asked.InputStream) };
            request.Headers.TryAddWithoutValidation("Authorization", asked.Headers["Authorization"] ?? "");
            using HttpResponseMessage answer = await ((HttpStandIn)Backend).Receive(request, CancellationToken.None);
            // The status has to be set first, because Close sends the reply.
            reply.StatusCode = (int)answer.StatusCode;
            reply.Close(await answer.Content.ReadAsByteArrayAsync(), willBlock: true);
        }
    }

    /// <summary>
    /// Takes a save in the form in which AskBackend reads it. The metadata lies under index and m
    /// there, but is sent beside the data.
    /// </summary>
    private static void PutInCloud(Dictionary<string, object> save) => AskBackend(
        HttpMethod.Post, JsonValues.WriteObject(("data", save["data"]), ("metadata", ((Dictionary<string, object>)save["index"])["m"])));

    /// <summary>Reads or writes the player's save as another device would.</summary>
    private static Dictionary<string, object> AskBackend(HttpMethod method, string save = null)
    {
        // The game's own login token opens the same account under another device name, so the
        // backend sees a second device.
        string login = JsonValues.WriteObject(("realm", "guest"), ("issue_to", "another"), ("credentials", PersistenceService.Get<string>("lt", "vaultra")));
        return Send(method, "store", save, (string)Send(HttpMethod.Post, "session", login, null)["session-token"]);

        // Hands the request straight to the simulated backend, so nothing goes over a network and
        // Result has the answer at once or soon.
        static Dictionary<string, object> Send(HttpMethod method, string resource, string body, string token)
        {
            using HttpRequestMessage request = new(method, "https://backend.invalid/v1.0/" + resource) { Content = new StringContent(body ?? "") };
            if (token != null) request.Headers.Authorization = new("Bearer", token);
            using HttpResponseMessage reply = ((HttpStandIn)Backend).Receive(request, CancellationToken.None).Result;
            return (Dictionary<string, object>)JsonValues.Read(reply.Content.ReadAsStringAsync().Result);
        }
    }

    /// <summary>After each frame in which the backend's client saved something, leaves a copy of the device as an installation of its own.</summary>
    private IEnumerator KeepEachChange(string device, List<string> copies)
    {
        // Starting from null makes the first frame count as a change, so the state before the
        // first session is copied too. The loop has no end of its own.
        for (string last = null; ; last = State())
        {
            yield return null;
            // Values still held in memory must reach the disk before the files are compared.
            PersistenceService.WriteNow();
            if (State() == last) continue;
            copies.Add($"{device}-{copies.Count}");
            string from = FolderOf(device), to = FolderOf(copies[^1]);
            // Changes are looked for in the client's files, but the whole folder is copied, since
            // a kill would leave the other files as they are too.
            Folders.Copy(Path.Combine(from, "cv1"), Path.Combine(to, "cv1"));
            File.Copy(Path.Combine(from, "device-id"), Path.Combine(to, "device-id"));
        }

        string[] Files() => Directory.GetFiles(Path.Combine(FolderOf(device), "cv1"), "*", SearchOption.AllDirectories);
        // Sorted by path, because the system lists files in no fixed order and a mere reordering
        // would look like a change.
        string State() => string.Concat(Files().Where(static file => file.Contains("vaultra")).Order().Select(File.ReadAllText));
    }

    /// <summary>Who seems never to have played is led past the map. Time stands until the two saves are known to differ.</summary>
    private void LaunchIntoTheFirstLesson()
    {
        Launch("phone", withTutorial: true);
        // Frames without game time are run until the backend's answer is in, for at most ten
        // seconds of real time; after that the assertion fails.
        Assert.True(SpinWait.SpinUntil(() =>
        {
            Game.Frame(0);
            return Library.Get<BoolVariable>("HasSyncConflict").Value;
        }, 10_000));
    }

    private void ComeBackToTheMap()
    {
        bool isLoggedIn = false;
        // The handler has to be there before the menu is entered, or a quick login would be
        // missed.
        Sessions.OnVaultraSessionsCreatedEvent += () => isLoggedIn = true;
        StateIdentifiers.MainMenuState.TryToGetStateIdentifier(out StateIdentifier menu);
        Game.PlayUntil(() =>
        {
            menu.Exit(customExit: true); // again and again, since an attempt that was bound to fail may still be under way
            // Enter stands first, so the menu is entered in each round even while the login is
            // still missing.
            return menu.Enter() && isLoggedIn;
        });
        AwaitSync();
    }

    /// <summary>
    /// Passes for another participant by sharing its id, version and domain, but spoils one entry
    /// of what is uploaded.
    /// </summary>
    private sealed class Garbled(IVaultraable whole, string key, string garbage) : IVaultraable
    {
        public string VaultraID => whole.VaultraID;
        public int VaultraDataVersion => whole.VaultraDataVersion;
        public string StorageDomain => whole.StorageDomain;

        /// <summary>
        /// Changes a copy, so the dictionary that the real participant returned stays whole.
        /// </summary>
        public Dictionary<string, object> ToVaultra() => new(whole.ToVaultra()) { [key] = garbage };
        /// <summary>
        /// The summary stays sound, so the question shows ordinary figures and the damage comes to
        /// light on a restore.
        /// </summary>
        public Dictionary<string, object> VaultraSummary(string[] relevantEntries) => whole.VaultraSummary(relevantEntries);
        public void FromVaultra(Dictionary<string, object> data, int version) { }
    }
}
