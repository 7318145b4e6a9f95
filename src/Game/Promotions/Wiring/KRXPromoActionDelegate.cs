/*
 * Carries out what an offer's button asks for: a purchase, or a move to another display. Purchase
 * starts Buy, which performs the transaction, tells the offers how it ended and, on success,
 * starts endless lives, opens the purchase screen and queues the analytics. Late purchases do not
 * pass through Buy; ListenToPurchases catches them and SettleLatePurchase does the same
 * bookkeeping without the purchase screen. The support asset holds the settings and event queues
 * that these steps use.
 */
using Game.Core;
using Game.Economy;
using Game.Economy.Catalogue;
using Game.Economy.Events;
using Game.Economy.Lives;
using Game.Promotions.Delegates;
using Game.Promotions.Offers;

namespace Game.Promotions.Wiring;

/// <summary>Who hears of what offers sell.</summary>
public sealed class KRXPromoActionDelegateSupport : DataAsset
{
    [Field] private PromoTransactionContext promoTransactionContext;
    [Field] private KRXPurchaseCompleteSettings purchaseCompleteSettings;
    [Field] private VirtualCurrencyObtainedImplementation virtualCurrencyObtainedImplementation;
    [Field] private ProductsObtainedImplementation productsObtainedImplementation;
    [Field] private UsedConsumablesImplementation usedConsumablesImplementation;
    [Field] private TransactionContext transactionContextObtainedInApp;
    [Field] private StoreTroubleNotice storeTroubleNotice;

    public PromoTransactionContext PromoTransactionContext => promoTransactionContext;
    public KRXPurchaseCompleteSettings PurchaseCompleteSettings => purchaseCompleteSettings;
    public VirtualCurrencyObtainedImplementation VirtualCurrencyObtainedImplementation => virtualCurrencyObtainedImplementation;
    public ProductsObtainedImplementation ProductsObtainedImplementation => productsObtainedImplementation;
    public UsedConsumablesImplementation UsedConsumablesImplementation => usedConsumablesImplementation;
    public TransactionContext TransactionContextObtainedInApp => transactionContextObtainedInApp;
    public StoreTroubleNotice StoreTroubleNotice => storeTroubleNotice;
}

/// <summary>Sells offers through the catalogue, and leads from one display of an offer to another.</summary>
public sealed class KRXPromoActionDelegate(KRXPromoActionDelegateSupport support) : DefaultActionDelegate
{
    internal const string InfiniteLivesId = "cons:InfiniteLives";

    public override ActionResult RedirectToTarget(string target, Offer offer) =>
        PromoManager.Instance.ShowOfferForDisplayType(target, offer) ? ActionResult.Success : ActionResult.Fail;

    public override ActionResult Purchase(string transactionId)
    {
        // Buy runs at once up to its first real wait. If it has already ended, its result can be
        // read without blocking; otherwise the answer is Delayed and the rest of Buy reports the
        // outcome to the offers later.
        Task<bool> purchase = Buy(transactionId);
        return !purchase.IsCompleted ? ActionResult.Delayed : purchase.Result ? ActionResult.Success : ActionResult.Fail;
    }

    public override bool IsPurchaseUnderWay(string transactionId) => Checkout.IsUnderWay(transactionId);

    /// <summary>Hears of purchases that no offer's button has begun.</summary>
    internal void ListenToPurchases()
    {
        // Call this method only once: each call subscribes again, and a late purchase would then
        // be settled twice and add its lives twice.
        Checkout.Changed += ActionManager.TellOfChange;
        EclServiceProvider.Implementation.OnTransactionEvent += done => EngineThreadDispatcher.Invoke(() =>
        {
            // Only late purchases are settled here. The others would be counted a second time,
            // since Buy already handles what it sells.
            if (done is InAppPurchaseTransactionEvent { IsLate: true }) SettleLatePurchase(done.Transaction);
        }, runImmediately: true);
    }

    /// <summary>
    /// What was paid just before the game was killed comes into the wallet at the next start. Its offer has to hear of that too, and its
    /// endless lives have to begin.
    /// </summary>
    private void SettleLatePurchase(ITransaction transaction)
    {
        OnPurchaseComplete(transaction.TextId, success: true);
        ProcessInfiniteLives(transaction.TextId);
        ReportAnalytics(transaction);
    }

    private async Task<bool> Buy(string transactionId)
    {
        // A transaction without products is never started; it ends as NothingToGive.
        bool hasContents = EconomyWrapper.GetTransactionProductIds(transactionId).Count > 0;
        TransactionResult result = hasContents ? await EconomyWrapper.PerformTransaction(transactionId) : TransactionResult.NothingToGive;
        // Offers hear of failure as well as success. This has a guarded call of its own, separate
        // from the rewards below.
        Guard.Call(() => OnPurchaseComplete(transactionId, result.Success));
        // The lives come first, so they have been added before listeners and the purchase screen
        // are told.
        if (result.Success) Guard.Call(() =>
        {
            ProcessInfiniteLives(transactionId);
            support.PurchaseCompleteSettings.InvokeOnShopTransactionCompletedEvent();
            support.PurchaseCompleteSettings.LoadPurchaseComplete(transactionId);
            ReportAnalytics(result.Transaction);
        });
        // Runs for each result, good or bad; the notice is given the whole result and not just its
        // success.
        support.StoreTroubleNotice.TellOf(result);
        return result.Success;
    }

    private void ProcessInfiniteLives(string transactionId)
    {
        // The amount of this product in the transaction is the number of minutes to add. Zero
        // means that the transaction holds no endless lives, and nothing is added or queued.
        int minutes = (int)EconomyWrapper.GetTransactionProductAmount(InfiniteLivesId, transactionId);
        if (minutes < 1) return;
        LivesService.Instance.AddInfiniteLives(minutes);
        IProduct lives = EconomyWrapper.GetProduct(InfiniteLivesId);
        // The wallet is read after the lives were added, and its amount is queued together with
        // the product.
        support.UsedConsumablesImplementation.QueueWithProduct(
            lives, (int)EconomyWrapper.GetProductAmountInWallet(lives), ProductsObtainedImplementation.InfiniteLivesAmount);
    }

    private void ReportAnalytics(ITransaction transaction)
    {
        // Both queues get the same list of changes, but each has its own context name: one for
        // in-app products, the other for promotions.
        var changes = EconomyWrapper.GetProductAmountChanges(transaction);
        support.ProductsObtainedImplementation.TryQueueEvent(changes, support.TransactionContextObtainedInApp.Name);
        support.VirtualCurrencyObtainedImplementation.TryQueueEvent(changes, support.PromoTransactionContext.Value.Name);
    }
}
