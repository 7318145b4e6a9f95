/*
 * Plays one long journey: win levels, leave and return hours later, lose lives, buy and sign in,
 * then check the wallet against the reported events and find the same standing on a second device.
 * Travel holds the script, and its order matters, since later checks count on the purchases, lives
 * and days of earlier steps. Its helpers steer one wayfarer, which Begin replaces at each launch,
 * and compare Standing snapshots to see that nothing was lost. The seed feeds the random source
 * from which each wayfarer gets its own.
 */
using Engine.Content;
using Game.Core.Clocks;
using Game.Economy;
using Game.Economy.Lives;
using Game.Progression.StarRoad;
using Game.States;
using Game.Tests.Accounts;
using Game.Tests.Analytics;
using Game.Tests.Levels;
using Game.Tests.Matches;
using Game.Variables;
using Xunit;

namespace Game.Tests.Road;

/// <summary>The game as it ships, from an empty folder, by presses alone.</summary>
public sealed class RoadTests : Installations
{
    /// <summary>
    /// A goal is the level at which the wayfarer rests, with those before it won: 13 + 1 means 13
    /// won levels, and 37 lies one past the 36 that Standing counts.
    /// </summary>
    private const int SecondTour = 13, BeyondTheLast = 37;

    private Wayfarer wayfarer;
    private Random chance;

    private static long Lives => LivesService.Instance.LivesAmount;

    [Fact]
    public void IntoTheSecondTour() => Travel(SecondTour + 1, seed: 1);

    [Theory(Explicit = true)]
    [MemberData(nameof(LongRun.Seeds), MemberType = typeof(LongRun))]
    public void ToItsEnd(int seed) => Travel(BeyondTheLast, seed);

    protected override PlayedGame Create(string dataFolder, Dictionary<string, string> settings) => PlayedGame.AsShipped(dataFolder, settings);

    private void Travel(int goal, int seed)
    {
        chance = new(seed);
        Begin("home", hours: 0);
        WalkTo(4);
        ComeBack(hours: 1);
        WalkTo(5);
        ComeBack(hours: 3);
        WalkTo(6);
        UseHelpersAndLoseEveryLife();
        WatchAFilmForALife();
        WalkTo(7);
        Buy("OfferBadge", "StarterPackPopup/Buy");
        Run("SettingsButton", "SettingsPopup/Music");

        ComeBack(hours: 26);
        // A Standing leaves out lives and settings, so ComeBack has not compared these two.
        Assert.Equal((5, false), (Lives, Library.Get<BoolVariable>("MusicEnabled").Value));
        WalkTo(10);
        Buy("ShopButton", "CoinsHandful/Buy");
        Connect();

        ComeBack(hours: 50);
        WalkTo(goal);
        // The visits at 0, 1 and 3 hours count as one day, those at 26 and 50 as the second and
        // third.
        Assert.Equal(3, Library.Get<IntVariable>("DailyBonusStreak").Value);
        CheckTheBooks(goal);
        FindItAllOnAnotherDevice();
    }

    private void UseHelpersAndLoseEveryLife()
    {
        Standing before = Standing.Now;
        long atFirst = Lives;
        for (long lives = atFirst; lives > 0; lives--)
        {
            Assert.Equal(lives, Lives);
            // Keeps the wayfarer from resting at the level it has reached, since it has to get to
            // a table for every life.
            wayfarer.RestsAt = int.MaxValue;
            Game.Follow(wayfarer, static () => Wayfarer.CanShoot);
            Miss();
            if (lives == atFirst - 1) // the first miss has brought the lesson on undoing
            {
                Press("Helpers/Undo");
                Game.PlayUntil(static () => Wayfarer.CanShoot);
                Press("Helpers/AimBoost");
                Miss();
            }
            Run("HUD/Menu", "InGameMenuPopup/Leave");
        }
        Assert.Equal((0, before["cons:Undo"] - 1, before["cons:AimBoost"] - 1), (Lives, Standing.Now["cons:Undo"], Standing.Now["cons:AimBoost"]));

        void Miss()
        {
            Game.Play(1);
            // Has to stay lazy, because each gesture is worked out from the screen as the one
            // before left it. Nulls, which stand for waiting, are dropped.
            foreach (Gesture gesture in ShotByMouse.Play(new Stroke(180, 0.12f)).Where(static gesture => gesture != null)) Game.Make(gesture);
            Game.Play(5);
            Game.Follow(wayfarer, static () => Wayfarer.CanShoot);
        }
    }

    private void WatchAFilmForALife()
    {
        Game.PressLevel(6);
        Press("LevelInfoPopup/Main");
        Press("FilmButton");
        Press("TargetedAdsConsentPopup/Accept");
        Game.PlayUntil(static () => Lives == 1);
    }

    private void Buy(string place, string price) => Run(place, price, "StoreSheet/Buy", "PurchaseCompletePopup/Main");

    /// <summary>Every gift was given once and as its table says, and the wallet holds what came in less what went out.</summary>
    private static void CheckTheBooks(int goal)
    {
        Standing end = Standing.Now;
        // The sums below need the reports of every start at home, back to the one that brought the
        // starting wallet.
        List<Collected> reported = Collected.Flush();
        // A goal of 14 gives 13 / 6 = 2 cities, and the levels 4 and 9 give 2 boxes; a goal of 37
        // gives 6 of both.
        int cities = (goal - 1) / 6;
        Assert.Equal((goal - 1, cities, 2), (end.Count("level"), end.Count("city"), end.Count("purchase")));
        Assert.Equal(((int[])[4, 9, 16, 21, 28, 33]).Count(level => level <= goal), end.Count("box"));
        Assert.True(end.Count("crown") > 0);

        StarRoadSystem road = StarRoadSystem.Instance;
        Dictionary<string, long> coins = reported.Where(static one => one.Type == "virtual_currency_obtained")
            .AggregateBy(static one => one["context"], 0L, static (sum, one) => sum + long.Parse(one["currency_amount"])).ToDictionary();
        Assert.Equal(CoinsIn("starting_wallet"), coins["starting_wallet"]);
        Assert.Equal(CoinsIn("first_login"), coins["first_fb_login"]);
        Assert.Equal(CoinsIn("starter_pack") + CoinsIn("coins_250"), coins["promotion"] + coins["shop"]);
        Assert.Equal(road.Prizes.Where(road.IsPrizeReached).Sum(static prize => CoinsIn(prize.EclBundleKey)), coins["star_road"]);
        Assert.Equal(50 * cities + 150 * end.Count("fullCity"), coins["world_tour_city_completed"]);
        Assert.Equal(3 + end.Count("box"), reported.Count(static one => one.Type == "box_interaction"));

        Assert.Equal(coins.Values.Sum() - Sum("virtual_currency_purchase", "currency_amount"), end["coin"]);
        // A product that is used up is missing from the wallet, so these four are named to be
        // checked even at zero. Coins have been checked just above.
        Assert.All(
            end.Wallet.Keys.Union(["cons:Undo", "cons:AimBoost", "cons:Reposition", "cons:Shots"]).Except(["coin"]),
            product => Assert.Equal(Sum("products_obtained", "amount", product) - Sum("used_consumables", "amount", product), end[product]));

        long Sum(string type, string amount, string product = null) =>
            reported.Where(one => one.Type == type && (product == null || one["product_id"] == product)).Sum(one => long.Parse(one[amount]));

        static long CoinsIn(string bundle) => EconomyWrapper.GetBundle(bundle).GetAmount(EconomyWrapper.CoinProduct());
    }

    private void FindItAllOnAnotherDevice()
    {
        ComeBack(hours: 75); // for the day's box alone
        // What is earned here has to reach the cloud before this device is left, or the other one
        // could not find it there.
        AwaitSync();
        Standing home = Standing.Now;
        home.Marks.RemoveWhere(static mark => mark.StartsWith("purchase")); // receipts stay on their device

        Begin("abroad", hours: 76);
        WalkTo(2);
        AwaitSync();
        SignIn();
        Keep("Cloud");
        Assert.Equal(home.ToString(), Standing.Now.ToString());
    }

    private void Begin(string device, double hours)
    {
        Launch(device);
        Game.ExpectErrors(PlayedMatch.NoPocketInSight);
        // Added to the start time of the newly launched host, so the hours count from the first
        // visit and not from the last: 26 after 3 means 23 hours later.
        Game.Host.StartedAt += TimeSpan.FromHours(hours);
        wayfarer = new(chance.Next());
    }

    private void ComeBack(double hours)
    {
        Standing before = Standing.Now;
        Collected.Flush(); // an upload that the end cuts off would be counted twice
        Begin("home", hours);
        // Before loading is done there is no standing to compare. The comparison then comes ahead
        // of the walk, in which the day's box may add to it.
        Game.PlayUntil(static () => Standing.IsKnown);
        Assert.Equal(before.ToString(), Standing.Now.ToString());
        Game.PlayUntil(static () => StateIdentifiers.MainMenuState.IsOpen && TimeService.Instance.IsReliable);
        WalkTo(Wayfarer.Level);
    }

    private void Run(params string[] errand)
    {
        wayfarer.Send(errand);
        // Going to the level already reached leaves the wayfarer its errand but no further level
        // to win.
        WalkTo(Wayfarer.Level);
    }

    private void WalkTo(int level)
    {
        wayfarer.RestsAt = level;
        Game.Follow(wayfarer, () => wayfarer.IsResting);
    }
}
