using System.Text.Json.Nodes;
using Engine.Content;
using Game.Analytics.Attribution;
using Game.Economy;
using Game.Economy.Catalogue;
using Game.Economy.Events;
using Game.Economy.Wallets;
using Game.Purchases;
using Game.Reporting;
using Game.Variables;
using Game.Variables.Commands;
using Xunit;

namespace Game.Tests.Analytics;

/// <summary>What analytics and attribution are told of the wallet and the store.</summary>
public sealed class PurchaseReportTests : IDisposable
{
    /// <summary>
    /// xUnit creates the class anew for each test, so no test sees the wallet or the files of
    /// another; Dispose ends the game.
    /// </summary>
    private readonly PlayedGame game = PlayedGame.OnMap();

    /// <summary>
    /// Reads the file again at each access, so its length grows while the game plays and can serve
    /// as a condition to wait for.
    /// </summary>
    private static JsonNode[] Tracked => [.. Collected.Journal("Attribution", "events.jsonl").Select(static line => line["event"])];

    [Fact]
    public void APurchaseIsDeliveredAtOnceAndCountsAsRevenueOnlyIfItIsVerified()
    {
        foreach (string answer in new[] { "passed", "failed", "unknown", "notVerified", "silence" })
        {
            game.Host.Settings["Attribution.verification"] = answer;
            // Counted before the purchase, so that the wait at the end of the round lasts until
            // this purchase's own line is there and the next answer cannot be applied to it.
            int before = Tracked.Length;
            Task<TransactionResult> purchase = EconomyWrapper.PerformTransaction("shop_coins_handful");
            game.PlayUntilShown("StoreSheet");
            game.Frame();
            game.Press("StoreSheet/Buy");
            game.PlayUntil(() => purchase is { IsCompleted: true, Result.Success: true });
            game.PlayUntil(() => Tracked.Length > before);
        }
        // One token per answer, in the order of the loop: passed gives revenue, notVerified gives
        // unverified, and silence ends as failed just like an outright failure.
        Assert.Equal(["revenue", "failed", "unknown", "unverified", "failed"], Tracked.Select(static tracked => (string)tracked["token"]));

        List<Collected> sales = Collected.Flush("in_app_purchase");
        // Analytics hears of all five sales whatever the verification said; distinct receipts show
        // that none was sent twice in place of another.
        Assert.Equal(5, sales.DistinctBy(static sale => sale["receipt"]).Count());
        Assert.Equal("in_app coins handful 0.99 USD -",
            sales[0].Say("context", "product_family", "product_sub_family", "local_price", "local_currency", "transaction_id"));
        Assert.Equal(0.99, (double)Tracked[0]["revenue"], 6);
        Assert.Equal("USD", (string)Tracked[0]["currency"]);
    }

    [Fact]
    public void WhileTrackingIsOffNothingIsTold()
    {
        void Track(bool isEnabled, string token)
        {
            AttributionSdk.Implementation.SetTrackingEnabled(isEnabled);
            KRXAdjustManager.Instance.TrackEvent(token);
        }
        // Both reports made while tracking is off must be dropped and not merely held back, or
        // they would appear beside "told" once it is on again.
        Track(false, "hidden");
        KRXAdjustManager.Instance.TrackPurchase("EUR", 1, hackedPurchase: false);
        Track(true, "told");
        game.PlayUntil(static () => Tracked.Length > 0);
        Assert.Equal("told", Assert.Single(Tracked)["token"].ToString());
    }

    [Fact]
    public void ALateAnswerCountsForNoOtherPurchase()
    {
        SilentSdk sdk = new();
        List<string> told = [];
        // The 5 is the time allowed for an answer, which each Play(5.1) just exceeds.
        PurchaseVerification verification = new(sdk, KRXAdjustManager.Instance, 5, (product, state) => told.Add($"{product} {state}"));
        verification.VerifyPurchase("first", "", new());
        // Asked while the first is still pending, this one never reaches the SDK: Answers[1] below
        // belongs to "second", as its result shows.
        verification.VerifyPurchase("dropped", "", new());
        game.Play(5.1);
        verification.VerifyPurchase("second", "", new());
        // The first has already been told as Failed when its answer arrives, so Passed must change
        // neither that result nor the pending second one.
        sdk.Answers[0](VerificationState.Passed);
        sdk.Answers[1](VerificationState.Unknown);
        // Outlasts the second's allowance too, to show that an answered verification is not told
        // again as failed.
        game.Play(5.1);
        Assert.Equal(["first Failed", "second Unknown"], told);
    }

    [Fact]
    public void EachSaleCarriesItsOwnReceiptOrNone()
    {
        foreach (Receipt receipt in new Receipt[] { new GooglePlayReceipt("data", "signed"), null, new AppleReceipt([1, 2, 3]), new StubReceipt() })
        {
            Transaction sale = new("sold", false, null) { TransactionId = "t", Receipt = receipt };
            Library.Get<InAppPurchaseImplementation>("InAppPurchaseEvent").QueueEvent(new(EconomyWrapper.GetTransaction("shop_coins_handful"), [], sale));
        }
        // Without a receipt the member is an empty text and not missing, hence the leading space.
        // The bytes 1, 2, 3 become AQID in Base64. The transaction's "t" is absent for the Google
        // Play receipt although the sale has it.
        Assert.Equal(["data signed -", " - -", "AQID - t", "stub_receipt stub_signature t"],
            Collected.Flush("in_app_purchase").Select(static sale => sale.Say("receipt", "signed_receipt", "transaction_id")));
    }

    [Fact]
    public void GainsAreReportedAtOnceAndTheLastLossWithTheNextMatch()
    {
        // Amounts before and after: coins 5 to 105 are told as 100 gained and 105 held. The lives,
        // 2 to 2, are no gain and must bring no event; the unlimited lives are told as "infinite"
        // with a wallet of 0.
        ProductAmountChange[] changes = [Change("coin", 5, 105), Change("cons:Undo", 1, 3), Change("cons:InfiniteLives", 0, 60), Change("life", 2, 2)];
        EconomyEvents.ReportObtained(changes, TransactionsContextKeys.PROMOTION);
        UsedConsumablesImplementation used = Library.Get<UsedConsumablesImplementation>("UsedConsumablesEvent");
        // The AimBoost loss replaces the Undo loss that waits before it, while the life, going
        // from 1 to 2, is a gain and replaces nothing.
        foreach (ProductAmountChange change in new[] { Change("cons:Undo", 3, 2), Change("cons:AimBoost", 3, 1), Change("life", 1, 2) })
            used.QueueEvent(change);
        Assert.Empty(Collected.Flush("used_consumables"));
        Library.Get<BoolVariable>("IsNextUsedConsumableContextRetry").Value = true;
        Library.Get<ScriptableEvent>("OnMatchStart").Trigger();
        // The second start finds nothing waiting, so the loss must not be sent again.
        Library.Get<ScriptableEvent>("OnMatchStart").Trigger();
        // This way of queueing needs no match start, and its context is play_level because the
        // retry mark counted for the loss before it.
        used.QueueWithProduct(EconomyWrapper.GetProduct("cons:Undo"), 1, "1");

        Assert.Equal(["100 105 -"], Promoted("virtual_currency_obtained", "currency_amount", "wallet_post_transaction", "match_id"));
        Assert.Equal(["2 3 undo", "infinite 0 infinite_lives"], Promoted("products_obtained", "amount", "product_wallet", "product_sub_family"));
        Assert.Equal(["cons:AimBoost 2 1 retry", "cons:Undo 1 1 play_level"],
            Collected.Flush("used_consumables").Select(static use => use.Say("product_id", "amount", "consumable_wallet", "context")));

        static ProductAmountChange Change(string product, long from, long to) => new(EconomyWrapper.GetProduct(product), from, to);
        // The context keeps out gains that the game reports for other reasons.
        static IEnumerable<string> Promoted(string type, params string[] keys) =>
            Collected.Flush(type).Where(static gain => gain["context"] == "promotion").Select(gain => gain.Say(keys));
    }

    public void Dispose() => game.Dispose();

    /// <summary>
    /// Answers nothing by itself; each callback is kept in the order of the calls, for the test to
    /// invoke late or not at all.
    /// </summary>
    private sealed class SilentSdk : IAttributionSdk
    {
        public List<Action<VerificationState>> Answers { get; } = [];

        public void Start(AttributionConfig config, Action<AttributionData> onAttribution) { }
        public void SetTrackingEnabled(bool isEnabled) { }
        public void TrackEvent(AttributionEvent tracked) { }
        public void GdprForget() { }
        public void VerifyPurchase(string productId, string purchaseToken, string payload, Action<VerificationState> onResult) => Answers.Add(onResult);
    }
}
