/*
 * Follows a purchase for real money from the request to the wallet, with a nested Store that
 * answers only when the test tells it to. PerformTransaction hands back a task that stays open
 * until the store reports a completion or a cancellation. The test raises those reports through
 * Deliver and Cancel, then plays frames, since the tasks end on the main thread. The fake store
 * must be in place before the catalogue is installed and the products are registered.
 */
using Engine.Tests;
using Game.Economy;
using Game.Economy.Catalogue;
using Game.Purchases;
using Xunit;
using static Game.Tests.Economy.TestCatalogue;

namespace Game.Tests.Economy;

public class PurchaseTests
{
    private const string Purse = "store.purse";

    [Fact]
    public async Task WhoeverBuysWaitsForTheStore()
    {
        using TestRun run = new();
        Store store = new();
        InAppPurchasesServiceProvider.Implementation = store;
        Install();
        List<TransactionEvent> told = [];
        // This listener is added first, so the counts below also prove that its exception does not
        // keep later listeners from being told.
        EclServiceProvider.Implementation.OnTransactionEvent += static _ => throw new InvalidOperationException("A listener failed.");
        EclServiceProvider.Implementation.OnTransactionEvent += told.Add;

        Assert.True((await EconomyWrapper.RegisterInAppPurchases()).Success && EconomyWrapper.AreProductsRegistered);
        // The catalogue sells one thing for money, a subscription, so the other two lists arrive
        // empty.
        Assert.Equal((0, 0, Purse), store.Registered);
        Assert.Equal("£4.49", EconomyWrapper.GetPriceForTransaction(EconomyWrapper.GetTransaction("shop_purse")));

        Task<TransactionResult> first = EconomyWrapper.PerformTransaction("shop_purse"), second = EconomyWrapper.PerformTransaction("shop_purse");
        store.Deliver(new(Purse, IsRestore: true, "shop_purse"));
        // A restored purchase is credited but answers no waiting buyer, even though it names the
        // same transaction.
        Assert.False(first.IsCompleted || second.IsCompleted);
        // No transaction is named here, so the product id alone has to lead to a waiting buyer.
        // The completion goes to the first, and the cancellation then ends the second.
        store.Deliver(new(Purse, IsRestore: false, null));
        store.Cancel(new(Purse, IsRestore: false, "shop_purse"));
        // The limit of ten frames lets a task that never ends fail the assertion below rather than
        // hang the test.
        for (int frames = 10; frames > 0 && !(first.IsCompleted && second.IsCompleted); frames--) run.Frame(); // it ends on the main thread
        Assert.True(first.IsCompleted && second.IsCompleted);
        Assert.Equal((true, false), ((await first).Success, (await second).Success));

        store.Deliver(new(Purse, IsRestore: false, "shop_purse")); // bought in an earlier run
        // The restored, the awaited and the late purchase each bring 250 coins, so nobody needs to
        // be waiting for a credit to happen.
        Assert.Equal((750, 3), (EconomyWrapper.GetProductAmountInWallet("coin"), told.Count));
        // The event carries the price the store quotes, not the 5.49 EUR or 4.99 USD of the
        // catalogue's tables.
        Assert.Equal((4.49, "GBP"), told.OfType<InAppPurchaseTransactionEvent>().Select(static made => (made.LocalPrice, made.LocalCurrencyCode)).First());

        store.Answer = PurchaseRequestResult.NotAllowed;
        // A refused request ends the task by itself, with no report from the store.
        Assert.False((await EconomyWrapper.PerformTransaction("shop_purse")).Success);
        Assert.All(run.Errors, static error => Assert.Contains("A listener failed.", error));
    }

    private sealed class Store : IInAppPurchasesService
    {
        public event Action<Transaction> OnPurchaseComplete, OnPurchaseRestored;
        public event Action<PurchaseFault> OnPurchaseFailed { add { } remove { } }
        public event Action<PurchaseFault> OnPurchaseCancelled;
        public event Action<ExternalProcessingRequest> OnExternalProcessingRequest { add { } remove { } }

        public (int Consumables, int NonConsumables, string Subscription) Registered { get; private set; }
        public PurchaseRequestResult Answer { get; set; }

        /// <summary>
        /// The handlers are invoked without a null check, so the service must have subscribed
        /// before a test delivers anything.
        /// </summary>
        public void Deliver(Transaction purchase) => (purchase.IsRestore ? OnPurchaseRestored : OnPurchaseComplete)(purchase);
        public void Cancel(PurchaseFault fault) => OnPurchaseCancelled(fault);

        public Task<RegisterOperationResult> RegisterProducts(
            IReadOnlyList<string> consumableProductIds, IReadOnlyList<string> nonConsumableProductIds, IReadOnlyList<string> subscriptionProductIds)
        {
            Registered = (consumableProductIds.Count, nonConsumableProductIds.Count, subscriptionProductIds.Single());
            return Task.FromResult(new RegisterOperationResult(""));
        }

        public bool IsProductRegistered(string productId) => productId == Registered.Subscription;
        public PurchaseRequestResult PurchaseProduct(string productId, string applicationUsername, string userData) => Answer;
        public double PriceForProduct(string productId) => 4.49;
        public string CurrencyCodeForProduct(string productId) => "GBP";
        public string PriceStringForProduct(string productId) => "£4.49";
    }
}
