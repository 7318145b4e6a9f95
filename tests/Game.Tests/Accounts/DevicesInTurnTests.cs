/*
 * Plays one account on two or three devices in turn and checks that no progress vanishes without a
 * question. Beside the real game it keeps a model: a Save for each device and one for the cloud,
 * each with the numbers of the deeds that led to it. Act performs a random deed and records it,
 * while hooks on loading and on the backend's store requests call Replace whenever one save
 * overwrites another. Replace notes a fault, and Settle, which runs after each start and sync,
 * asserts that there is none and answers questions. The random choices come from one seeded
 * generator, so a seed replays the same choices.
 */
using System.Collections.Immutable;
using Engine.Content;
using Engine.Running;
using Game.Core;
using Game.Core.Network;
using Game.Economy;
using Game.Economy.Lives;
using Game.Economy.Wallets;
using Game.States;
using Game.Tests.Map;
using Game.Tests.Road;
using Game.Variables;
using Services.StandIns;
using Xunit;

namespace Game.Tests.Accounts;

/// <summary>One player with two or three devices, who wins, buys and uses things on one after the other.</summary>
public sealed class DevicesInTurnTests(ITestOutputHelper output) : Installations
{
    /// <param name="Deeds">All that the player did on the way to this save, by number.</param>
    private sealed record Save(ImmutableSortedSet<int> Deeds, Standing Has, DateTime EndlessLivesUntil)
    {
        public static readonly Save Empty = new([], Standing.Parse("|"), default);

        /// <summary>
        /// Cues count by kind and not by amount: a second copy of an owned cue leaves the figure as
        /// it is. Two saves can therefore look the same and still differ in what they hold.
        /// </summary>
        private (int, int, long, int, int) Figures =>
            (Has.Count("level"), Has.Count("star"), Has["coin"], Has.Wallet.Keys.Count(static product => product.StartsWith("cue:")), Has.Count("crown"));

        public bool LooksLike(Save other) => Figures == other.Figures;
        /// <summary>
        /// Equal amounts suffice. Endless lives that have run out by now count as nothing lost,
        /// however much later they ended than this save's.
        /// </summary>
        public bool HasAllOf(Save other) => other.Has.Wallet.All(owned => Has[owned.Key] >= owned.Value)
            && (EndlessLivesUntil >= other.EndlessLivesUntil || other.EndlessLivesUntil < Clock.UtcNow);

        public static Save Now(ImmutableSortedSet<int> deeds) => new(deeds, Standing.Now, Lives.EndOfModifiers);
    }

    private static readonly (string, string) noBoxesOnTheRoad = ("configuration/Production/table_midCityRewardLevels.json", "[]");

    /// <summary>
    /// What each device should hold, by its name. Begin fills it in the order in which TakeTurns
    /// goes round.
    /// </summary>
    private readonly Dictionary<string, Save> saves = [];
    private readonly List<string> story = [];
    private Random random;
    /// <summary>
    /// The first fault is stored and not thrown, because Replace runs inside the game's callbacks.
    /// Settle asserts it later on the test's own path.
    /// </summary>
    private string device, fault;
    private Save cloud = Save.Empty;
    /// <summary>
    /// Deeds whose loss was chosen or accepted once, so that later replacements do not report them
    /// again.
    /// </summary>
    private ImmutableSortedSet<int> givenUp = [];
    private int lastDeed, questions;
    private bool isChosen, losesReplies;

    private static LivesServiceDataVariable Lives => Library.Get<LivesServiceDataVariable>("LivesData");
    private static IntVariable Setting => Library.Get<IntVariable>("CueSensitivity");
    /// <summary>
    /// Depends on the current device, which TakeOver sets. Reading it for a device without an entry
    /// would throw, hence the empty save that Begin puts there first.
    /// </summary>
    private Save Here { get => saves[device]; set => saves[device] = value; }

    /// <summary>
    /// Act picks by index, so a new, removed or moved entry changes what every seed plays, those of
    /// the fixed tests included.
    /// </summary>
    private (string What, Action Do)[] Deeds =>
    [
        ("wins", Win),
        ("uses a helper", static () => Player.Wallet.Undo.Debit(1)),
        ("buys a helper", static () => EconomyWrapper.PerformTransaction("buy_aim_boost")),
        ("buys coins", BuyCoins),
        ("gets endless lives", GetEndlessLives),
        ("gets a cue", GetCue),
        ("changes a setting", ChangeSetting),
    ];

    [Fact]
    public void WhoTakesTurnsIsNotAsked() => TakeTurns(seed: 1, turns: 12);

    [Theory(Explicit = true)]
    [MemberData(nameof(LongRun.Seeds), MemberType = typeof(LongRun))]
    public void WhoTakesTurnsIsNotAskedInTheLongRun(int seed) => TakeTurns(seed, turns: 60);

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void WhoLeavesAfterConqueringACityIsNotAsked(bool collectsItsCoins)
    {
        // Needed before Begin, since TakeOver already draws the hours between two devices from it.
        random = new(1);
        Begin("phone", "laptop");
        Game.StartAt(6);
        Player.CollectedCitiesRewards.Value = 0;
        TakeOver("laptop");
        Game.PressLevel(6);
        Game.PlayUntilShown("LevelInfoPopup");
        Game.WinAndReturn();
        AwaitSync();
        if (collectsItsCoins)
        {
            Game.PlayUntilFree();
            Press("WorldTourButton");
            Press("WorldTourPopup/Cities/Collect");
            Game.Play(0.5);
        }
        // The conquest counts as deed 1, with or without its coins.
        Here = cloud = Save.Now([++lastDeed]);
        foreach (string next in (string[])["phone", "laptop"])
        {
            TakeOver(next);
            Win();
            Here = Save.Now(Here.Deeds.Add(++lastDeed));
            ReturnToMap();
        }
        // The phone adds deed 2 to what it took from the cloud and the laptop adds deed 3. There
        // are three only if each device took over the other's save before it won.
        Assert.Equal((3, 0), (Here.Deeds.Count, questions));
    }

    [Theory]
    [InlineData(16)]
    [InlineData(19)]
    public void NothingIsLostUnasked(int seed) => Play(seed, turns: 15);

    [Theory(Explicit = true)]
    [MemberData(nameof(LongRun.Seeds), MemberType = typeof(LongRun))]
    public void NothingIsLostUnaskedInTheLongRun(int seed) => Play(seed, turns: 60);

    protected override PlayedGame Create(string dataFolder, Dictionary<string, string> settings)
    {
        PlayedGame game = new(dataFolder, settings, noBoxesOnTheRoad);
        SharedHttp.AnswerFor("backend.stand-in.invalid", Answer);
        bool isStarted = false;
        // The first load is the device reading its own save at the start. Each later one means
        // that the cloud's save has replaced it, and Replace must compare the two before Here is
        // overwritten.
        Player.OnLoad += () =>
        {
            if (isStarted) Replace(Here, cloud, isCloudKept: true);
            if (isStarted) Here = cloud;
            isStarted = true;
        };
        return game;
    }

    private void TakeTurns(int seed, int turns)
    {
        random = new(seed);
        Begin("phone", "laptop", "tablet");
        for (int turn = 0; turn < turns; turn++)
        {
            TakeOver(saves.Keys.ElementAt(turn % 3));
            // Every turn ends with a sync, so the next device must hold exactly the cloud's deeds
            // once it has settled.
            Assert.Equal(cloud.Deeds, Here.Deeds);
            for (int deeds = random.Next(1, 4); deeds > 0; deeds--) Act();
            ReturnToMap();
            LivesService.Instance.OpenOutOfLivesPopup(null); // the last that many see of a day's play
            Library.Get<DateTimeVariable>("LastShownRatePopup").Value = Clock.UtcNow; // the question for a rating
            Game.Play(1);
        }
        Assert.True(questions == 0, Tell($"{questions} questions"));
    }

    private void Play(int seed, int turns)
    {
        random = new(seed);
        Begin(Once(every: 2) ? ["phone", "laptop"] : ["phone", "laptop", "tablet"]);
        for (int turn = 0; turn < turns; turn++)
        {
            // One start in four is offline, and the same device may come twice in a row. Unsynced
            // deeds can so pile up on several devices, which makes questions legitimate here; they
            // are counted but not limited.
            TakeOver(saves.Keys.ElementAt(random.Next(saves.Count)), Once(every: 4) ? ("Network", "offline") : null);
            for (int deeds = random.Next(4); deeds > 0; deeds--)
            {
                Act();
                // Limited to the sync that may follow, so that starts and deeds get their replies.
                losesReplies = Once(every: 6);
                if (Once(every: 2)) ReturnToMap();
                losesReplies = false;
            }
        }
        output.WriteLine($"{questions} questions in {turns} turns");
    }

    /// <summary>All devices get to know the account while it is new.</summary>
    private void Begin(params string[] devices)
    {
        foreach (string one in devices)
        {
            saves[one] = Save.Empty;
            TakeOver(one);
            Connect();
            if (IsAsked) Keep("Cloud");
            // Makes the state after connecting the common ground of all devices, with no deeds.
            // Questions asked on the way there are dropped from the count below.
            Here = cloud = Save.Now([]);
        }
        questions = 0;
    }

    private void TakeOver(string next, (string, string)? trouble = null)
    {
        device = next;
        // Moves the clock on by 1 to 29 hours before the start, as Launch reads the sum only then.
        Later += TimeSpan.FromHours(random.Next(1, 30));
        story.Add($"\n{device} {trouble}");
        Start(device, trouble);
        Settle();
    }

    private void ReturnToMap()
    {
        story.Add(losesReplies ? "syncs without a reply" : "syncs");
        Syncs.Sync(forceSync: true);
        Settle();
    }

    private void Settle()
    {
        Game.PlayUntil(static () => IsAsked || Syncs.CanSync(forceSync: true) && StateIdentifiers.MainMenuState.IsFocused);
        Game.PlayUntilFree();
        Assert.True(fault == null, fault);
        if (!IsAsked) return;

        questions++;
        // Compares the texts in the popup and not the model: a player could not choose between two
        // equal rows.
        Assert.True(Figures("Device") != Figures("Cloud"), Tell("The two saves look the same."));
        string choice = Once(every: 2) ? "Device" : "Cloud";
        story.Add("chooses " + choice);
        // Stays set through Keep and the nested Settle, so that whatever the choice overwrites
        // counts as given up.
        isChosen = true;
        Keep(choice);
        Settle();
        isChosen = false;

        static string Figures(string save) =>
            string.Join(' ', ((string[])["Levels", "Stars", "Coins", "Cues", "Crowns"]).Select(figure => TextOf($"SyncPopup/{save}/{figure}/Value")));
    }

    private void Act()
    {
        (string what, Action act) = Deeds[random.Next(Deeds.Length)];
        string before = State();
        act();
        // Offline purchases end here too. The setting is part of the comparison but not of a Save,
        // so its change is a deed that Replace can lose without a fault if the saves otherwise
        // match.
        if (State() == before) return; // there were no coins or helpers left for it
        story.Add(what);
        Here = Save.Now(Here.Deeds.Add(++lastDeed));

        static string State() => $"{Standing.Now} {Lives.EndOfModifiers} {Setting.Value}";
    }

    private void Win()
    {
        Library.Get<IntVariable>("TotalStars").Value += random.Next(1, 4);
        Earn(Progress.Level + 1, coins: 10);
    }

    private void BuyCoins()
    {
        if (!DeviceInfo.IsNetworkReachable) return;
        _ = EconomyWrapper.PerformTransaction("shop_coins_handful");
        Press("StoreSheet/Buy");
        Game.Play(1);
    }

    /// <summary>They start at once, and leave no more of them in the wallet than before.</summary>
    private static void GetEndlessLives()
    {
        // 6000 minutes are 100 hours, so they outlast at least three changes of device (3 × 29 =
        // 87) but can end later in a run.
        const int minutes = 100 * 60;
        Player.Wallet.InfiniteLives.Credit(minutes, null);
        Player.Wallet.InfiniteLives.Debit(minutes);
        LivesService.Instance.AddInfiniteLives(minutes);
    }

    private void GetCue()
    {
        IChangeableWallet wallet = (IChangeableWallet)WalletServiceProvider.Implementation;
        wallet.Credit([new(random.GetItems([.. EconomyWrapper.GetProductsOfType("cue")], 1)[0], 1)]);
    }

    private static void ChangeSetting()
    {
        Setting.Value++;
        Player.Save();
    }

    private async Task<HttpResponseMessage> Answer(HttpRequestMessage request, CancellationToken cancellation)
    {
        HttpResponseMessage reply = await ((HttpStandIn)Backend).Receive(request, cancellation);
        // Only a successful store request that is no GET replaces the cloud's save; other replies
        // pass through.
        if (!request.RequestUri.AbsolutePath.EndsWith("store") || request.Method == HttpMethod.Get || !reply.IsSuccessStatusCode) return reply;
        Replace(cloud, Here, isCloudKept: false);
        cloud = Here;
        // Thrown after the backend and the model have taken the save, so the device alone does not
        // know that its upload arrived.
        return losesReplies ? throw new HttpRequestException("cut") : reply;
    }

    /// <summary>
    /// Without a question, a save gives way only to one that came from it, or to one that looks the same and has no less.
    /// Where each of two such has something of its own, the device's stays.
    /// </summary>
    private void Replace(Save lost, Save kept, bool isCloudKept)
    {
        story.Add(isCloudKept ? "(restored)" : "(uploaded)");
        // With deeds 1, 2 and 3 lost and 1 and 2 kept, deed 3 is gone, unless it was given up
        // before.
        ImmutableSortedSet<int> gone = lost.Deeds.Except(kept.Deeds).Except(givenUp);
        // Say one save has 3 and 1 of two helpers and the other 2 and 2, with equal figures.
        // Neither has all of the other, so an upload passes and a restore is a fault.
        bool isAsGood = kept.LooksLike(lost) && (kept.HasAllOf(lost) || !isCloudKept && !lost.HasAllOf(kept));
        if (gone.IsEmpty || isChosen || isAsGood) givenUp = givenUp.Union(gone);
        else fault ??= Tell($"{lost.Has}\ngave way to\n{kept.Has}");
    }

    private string Tell(string what) => $"{what}\n{string.Join(", ", story)}";

    /// <summary>
    /// True once in that many calls on average. Each call advances the generator, so adding one
    /// changes the course of every seed.
    /// </summary>
    private bool Once(int every) => random.Next(every) == 0;
}
