/*
 * Runs real-money purchases through a played game and the test store, and checks that what is paid
 * for is credited exactly once, whatever interrupts it. Most tests call Start, which waits until
 * the products are registered, and then Buy, which opens the store sheet, makes a choice and plays
 * on until the task ends. Others stop a game in the middle of a purchase and start another over
 * the same folder. The wallet, the purchase records and the test store's own files decide what the
 * later game finds. HasUnfinished asks the store whether a purchase still waits for the game.
 */
using Engine.Content;
using Engine.Hosting;
using Game.Core;
using Game.Economy;
using Game.Economy.Catalogue;
using Game.Persistence;
using Game.Purchases;
using Services.StandIns;
using Services.Store;
using Xunit;

namespace Game.Tests.Economy;

/// <summary>Purchases all the way: catalogue, service, bridge and the test store.</summary>
public sealed class StoreTests : IDisposable
{
    private const string Handful = "shop_coins_handful";

    /// <summary>
    /// Games of one test share this folder, which is how a later one meets what an earlier one left
    /// behind.
    /// </summary>
    private readonly string folder = Directory.CreateTempSubdirectory("one-old-cue-store-").FullName;

    private static long Coins => EconomyWrapper.GetProductAmountInWallet("coin");
    /// <summary>
    /// Read from the catalogue in use, so it has to be taken while a game runs whose tables still
    /// sell the handful.
    /// </summary>
    private static long Worth => EconomyWrapper.GetTransactionProductAmount("coin", Handful);
    private static StoreStandIn Store => Library.Get<StoreStandIn>("Store");

    public void Dispose() => Directory.Delete(folder, true);

    [Fact]
    public void OnlyWhatIsBoughtAndValidIsCredited()
    {
        using PlayedGame game = Start();
        long before = Coins;
        Assert.Equal("$0.99", EconomyWrapper.GetPriceForTransaction(Handful));
        // A failed payment, the cancel button and the Escape key must each end the task without
        // success and without coins.
        Assert.False(Buy(game, () => game.Press("StoreSheet/Fail")));
        Assert.False(Buy(game, () => game.Press("StoreSheet/Cancel")));
        Assert.False(Buy(game, () => game.PressKey(Key.Escape)));
        Assert.Equal(before, Coins);

        Assert.True(Buy(game, () =>
        {
            game.TakePicture("test-store");
            game.Press("StoreSheet/Buy");
        }));
        // The store has taken the payment when this handler runs. Rejecting it here must keep the
        // coins out of the wallet, so only the purchase before it counts in the sum below.
        InAppPurchasesServiceProvider.Implementation.OnExternalProcessingRequest +=
            static request => request.ProcessingPromise.SetResult(ExternalProcessingResult.Invalidated);
        Assert.False(Buy(game, () => game.Press("StoreSheet/Buy")));
        Assert.Equal(before + Worth, Coins);
    }

    [Theory]
    [InlineData("paid")]
    [InlineData("noted")]
    [InlineData("finished")]
    [InlineData("credited")]
    public void APurchaseThatARunLeavesBehindIsCreditedOnce(string how)
    {
        // Each case stops the first game at a later point: paid at the store only, noted in the
        // game's records, finished at the store but not yet credited, and credited in memory while
        // the wallet cannot be saved.
        long expected;
        string[] obstacles = [];
        using (PlayedGame game = Start())
        {
            expected = Coins + Worth;
            // The obstacles are set up only when the purchase is reported, so that the wallet's
            // earlier saves go through.
            if (how == "credited") InAppPurchasesServiceProvider.Implementation.OnPurchaseComplete += _ => BlockWallet(game);
            // The task is dropped because this game closes before anyone could await it.
            _ = EconomyWrapper.PerformTransaction(Handful);
            game.PlayUntilShown("StoreSheet");
            game.Frame();
            // The store is slowed before the payment, which leaves the purchase unfinished there
            // when the game closes.
            if (how == "paid") Store.Condition = Condition.Slow;
            if (how == "noted") InAppPurchasesServiceProvider.Implementation.OnExternalProcessingRequest += SlowDownTheFinish;
            PlayedGame.Find("StoreSheet").GetComponent<Services.Store.StoreSheet>().Buy(); // no frame follows, so the game hears nothing
            if (how == "credited") game.PlayUntil(() => Coins == expected);
            // Polls for up to five seconds without playing frames, so the game cannot move past
            // the stage under test. In the last two cases the store's file must exist as well,
            // since a store that has recorded nothing has nothing unfinished either.
            Assert.True(SpinWait.SpinUntil(() => how switch
            {
                "paid" => HasUnfinished(),
                "noted" => new PurchaseRecords().FindUnreported().Count == 1,
                _ => Directory.GetFiles(Store.Folder, "*.json").Length > 0 && !HasUnfinished(),
            }, 5000));
            // A kill would leave no more than this.
            if (how == "finished") Assert.True(new DomainFiles(folder).Read("KVInAppPurchases/d")?.ContainsKey("UnreportedPurchases"));
        }
        // The blocked wallet can be saved again from here on. In the other cases the array is
        // empty.
        Array.ForEach(obstacles, Directory.Delete);
        const string transactions = "configuration/Production/table_ecl.transactions.json";
        string[] rows = File.ReadAllLines(Path.Combine(PlayedGame.Repository, "content", transactions));
        // Two starts with damaged content come in between: one cannot read what bundles hold, the
        // other no longer knows the transaction. Neither may throw the paid purchase away.
        foreach ((string, string) release in new[]
        {
            ("configuration/Production/table_ecl.bundle_products.json", "{ torn"),
            (transactions, string.Join('\n', rows.Where(static row => !row.Contains(Handful)))), // it is sold no more
        })
        {
            using PlayedGame withoutContents = new(folder, files: release);
            withoutContents.ExpectErrors("");
            withoutContents.PlayToMap();
            withoutContents.Play(1);
        }
        List<Transaction> reported = [];
        // The first start has to credit the purchase. The second shows that it is not credited
        // again.
        for (int start = 0; start < 2; start++)
        {
            using PlayedGame next = new(folder);
            // Subscribed before the game plays to the map, so that a report made during the start
            // is not missed.
            InAppPurchasesServiceProvider.Implementation.OnPurchaseComplete += reported.Add;
            next.PlayToMap();
            next.PlayUntil(static () => !HasUnfinished());
            next.Play(0.5);
            Assert.Equal(expected, Coins);
        }
        // One report across both starts, and it still carries the receipt although the purchase
        // was made in another run.
        Assert.IsType<GooglePlayReceipt>(Assert.Single(reported).Receipt);

        void BlockWallet(PlayedGame game)
        {
            game.ExpectErrors("Could not save");
            string[] files = Directory.GetFiles(Path.Combine(folder, "cv1", "Wallet"));
            // A folder takes the place of a name next to each wallet file, with the last letter
            // changed to b: u@s gets a folder u@b. Saving then fails, and the existing files stay
            // untouched. The paths are kept for removal later.
            obstacles = Array.ConvertAll(files, static file => Directory.CreateDirectory(file[..^1] + "b").FullName);
        }

        static void SlowDownTheFinish(ExternalProcessingRequest request)
        {
            // By now the game has been asked to validate the purchase, so slowing the store delays
            // only the finish that follows the approval.
            Store.Condition = Condition.Slow;
            request.ProcessingPromise.SetResult(ExternalProcessingResult.Validated);
        }
    }

    [Fact]
    public void WhatTheDiskDoesNotTakeStaysWithTheStore()
    {
        string file = Directory.CreateDirectory(Path.Combine(folder, "cv1", "KVInAppPurchases", "ds")).FullName; // a folder where a file should be
        using PlayedGame game = Start();
        game.ExpectErrors("Could not save");
        ((DefaultInAppPurchasesService)InAppPurchasesServiceProvider.Implementation).RetryPeriod = TimeSpan.FromSeconds(0.1);
        long before = Coins;
        _ = EconomyWrapper.PerformTransaction(Handful);
        game.PressWhenUsable("StoreSheet/Buy");
        game.PlayUntil(HasUnfinished);
        // At a retry period of 0.1 seconds this leaves time for several attempts, and none may
        // credit or finish what could not be written down.
        game.Play(1);
        Assert.Equal((before, true), (Coins, HasUnfinished()));

        Directory.Delete(file);
        // No second purchase is made: the retry alone brings the coins once the path is free.
        game.PlayUntil(() => Coins == before + Worth);
        Assert.False(HasUnfinished());
    }

    /// <summary>The purchase would be held back, and the player would try again and pay twice.</summary>
    [Fact]
    public async Task WhatTheTablesLeaveEmptyIsNotSold()
    {
        const string contents = "configuration/Production/table_ecl.bundle_products.json";
        // The shipped table without the rows of bundle 7, so that the handful has a price but
        // nothing to hand over.
        string[] rows = File.ReadAllLines(Path.Combine(PlayedGame.Repository, "content", contents));
        using PlayedGame game = Start((contents, string.Join('\n', rows.Where(static row => !row.Contains("\"bundle_id\": 7,")))));
        Task<TransactionResult> buying = EconomyWrapper.PerformTransaction(Handful);
        game.Play(0.5);
        // The purchase has to be refused before the store is asked, so no sheet may appear.
        Assert.Null(PlayedGame.Find("StoreSheet"));
        Assert.Equal((false, StoreTrouble.Failed), ((await buying).Success, (await buying).Trouble));
    }

    [Fact]
    public void AStoreWhoseDiskIsFullSaysSo()
    {
        using PlayedGame game = Start();
        // A folder with the name of the store's file makes its write fail.
        string obstacle = Directory.CreateDirectory(Path.Combine(Store.Folder, $"{DeviceInfo.UniqueId}.json")).FullName;
        Assert.False(Buy(game, () => game.Press("StoreSheet/Buy")));
        Directory.Delete(obstacle);
        // The failed attempt must leave nothing behind that blocks the same purchase afterwards.
        Assert.True(Buy(game, () => game.Press("StoreSheet/Buy")));
    }

    [Fact]
    public void AStoreThatWasOfflineAtTheStartSellsOnceItIsBack()
    {
        using PlayedGame game = new(folder, new() { ["Store.condition"] = "offline" });
        game.PlayToMap();
        // Start cannot be used here, because it would wait for a registration that does not come
        // while the store is offline.
        Assert.False(EconomyWrapper.AreProductsRegistered);
        Store.Condition = Condition.Working;
        // No restart and no explicit registration: the purchase itself has to get the products
        // registered.
        Assert.True(Buy(game, () => game.Press("StoreSheet/Buy")));
    }

    [Fact]
    public async Task WhatAnEarlierRunHasPaidForIsNotPaidAgain()
    {
        long before;
        using (PlayedGame game = Start())
        {
            before = Coins;
            Store.Condition = Condition.Slow;
            _ = EconomyWrapper.PerformTransaction(Handful);
            game.PressWhenUsable("StoreSheet/Buy");
            // The game closes with the payment made and not finished, so the next one inherits it.
            game.PlayUntil(HasUnfinished);
        }
        using PlayedGame next = new(folder, new() { ["Store.condition"] = "offline" });
        next.PlayToMap();
        (Store.Condition, Store.SlowDelay) = (Condition.Slow, TimeSpan.FromSeconds(0.2)); // it tells what it sells long before it has finished anything
        // This request meets the payment of the earlier run. It must wait for that one and succeed
        // with it, without showing a sheet, and the coins grow by one handful rather than two.
        Task<TransactionResult> buying = EconomyWrapper.PerformTransaction(Handful);
        next.PlayUntil(() => buying.IsCompleted);
        next.Play(0.5);
        Assert.Null(PlayedGame.Find("StoreSheet"));
        Assert.Equal((true, before + Worth), ((await buying).Success, Coins));
    }

    [Fact]
    public async Task TheStoreRestoresWhatLastsAndPromotesNothing()
    {
        const string products = "configuration/Production/table_ecl.inapps.json";
        // The starter pack is turned into a non-consumable, because the test needs one product
        // that lasts beside the handful, which is used up.
        string shipped = File.ReadAllText(Path.Combine(PlayedGame.Repository, "content", products));
        using PlayedGame game = Start((products, shipped.Replace("""starter", "inapp_type": "consumable""", """starter", "inapp_type": "non-consumable""")));
        var service = (DefaultInAppPurchasesService)InAppPurchasesServiceProvider.Implementation;
        Assert.True(Buy(game, () => game.Press("StoreSheet/Buy")) && Buy(game, () => game.Press("StoreSheet/Buy"), "shop_starter_pack"));
        List<Transaction> restored = [];
        service.OnPurchaseRestored += restored.Add;
        Task<RestoreOperationResult> restoring = service.RestorePurchases();
        game.PlayUntil(() => restoring.IsCompleted && restored.Count > 0);
        // Both products were bought, yet only the lasting one comes back, and its user data names
        // the transaction it belongs to.
        Assert.Equal((true, "shop_starter_pack"), ((await restoring).Success, Assert.Single(restored).UserData));

        // Asked twice, so that the first refusal does not change the second answer.
        for (int again = 0; again < 2; again++)
        {
            Assert.Equal("Request to fetch promotion order denied", (await service.FetchProductStorePromotionOrder()).Error);
            Assert.Equal("Request to fetch products visibility denied", (await service.FetchProductStoreVisibility()).Error);
        }
    }

    [Fact]
    public void APurchaseCanBeHandedBackToTheStoreWhole()
    {
        using PlayedGame game = Start();
        var service = (DefaultInAppPurchasesService)InAppPurchasesServiceProvider.Implementation;
        GooglePlayTransaction paid = null;
        // The handler keeps a copy and leaves the promise unanswered, so the purchase stays open
        // at the store for the steps below.
        service.OnExternalProcessingRequest += request => paid = (GooglePlayTransaction)request.Transaction with { UserData = null };
        _ = EconomyWrapper.PerformTransaction(Handful);
        game.PressWhenUsable("StoreSheet/Buy");
        game.PlayUntil(() => paid != null);
        // A transaction must survive the way to the Java form and back with equal fields, and a
        // null entry must keep its place.
        Assert.Equal([paid, null], TransactionFields.ConvertToTransactionsArray([TransactionFields.ConvertToJavaTransaction(paid), null]));

        InAppPurchasesBindings bridge = new(service);
        Assert.True(bridge.IsProductInHistory(paid.ProductId));
        bridge.FinishTransaction(paid, developerPayload: null);
        // Finishing is not immediate, so frames are played until the store no longer lists the
        // product.
        game.PlayUntil(() => !bridge.IsProductInHistory(paid.ProductId));
    }

    /// <summary>Whether the store waits for the game to finish a purchase. Its file may be in the making, so the store itself is asked.</summary>
    internal static bool HasUnfinished() => EclServiceProvider.Implementation.Transactions.Select(static transaction => transaction.Cost)
        .OfType<LocalConfigurationInAppPurchaseCost>().Any(static cost => (bool)Store.Call("isProductInHistory", cost.InAppPurchaseId));

    /// <summary>
    /// The choice must lead to an answer from the store, or the wait for the task does not end. The
    /// extra frame lets the sheet settle before it is used. Reading the result does not block, as
    /// the task is complete by then.
    /// </summary>
    private static bool Buy(PlayedGame game, Action choose, string transactionId = Handful)
    {
        Task<TransactionResult> buying = EconomyWrapper.PerformTransaction(transactionId);
        game.PlayUntilShown("StoreSheet");
        game.Frame();
        choose();
        game.PlayUntil(() => buying.IsCompleted);
        return buying.Result.Success;
    }

    /// <summary>
    /// Given files replace content of the same path for this game only. The store must be working,
    /// since the method waits for the products to be registered.
    /// </summary>
    private PlayedGame Start(params (string Path, string Text)[] files)
    {
        PlayedGame game = new(folder, files: files);
        game.PlayToMap();
        game.PlayUntil(static () => EconomyWrapper.AreProductsRegistered);
        return game;
    }
}
