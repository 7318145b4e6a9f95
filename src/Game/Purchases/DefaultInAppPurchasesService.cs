/*
 * Carries purchases from the store's plug-in to the game's listeners, with InAppPurchasesBindings
 * calling back on this object. A delivered purchase goes through Receive, which adds its user data
 * and may ask for a verdict, then Finish, which notes it on disk and has the store close it; the
 * store's answer releases the report. PurchaseRecords holds what must outlive a run, so a report
 * that was cut short is made up for at the next registration of products. OnSetAsImplementation
 * creates the bindings and therefore has to come before any call that needs the store.
 */
using System.Collections.Concurrent;
using Game.Core;

namespace Game.Purchases;

/// <summary>Sells through the store's plug-in. A purchase is reported once the store has confirmed that it is finished.</summary>
public sealed class DefaultInAppPurchasesService : DataAsset, IInAppPurchasesService, IServiceImplementation, InAppPurchasesBindingsListener
{
    private const int InvalidatedCode = 99;

    private readonly PurchaseRecords records = new();
    private readonly ConcurrentDictionary<string, bool> registeredProducts = [];
    /// <summary>By product, oldest first: the store's confirmation names nothing else.</summary>
    private readonly ConcurrentDictionary<string, ConcurrentQueue<Action>> finishActions = [];
    /// <summary>
    /// Each queue has at most one request with the store. Whatever answers that request must call
    /// Finish, or the later ones never start.
    /// </summary>
    private readonly RequestQueue<(string Error, IReadOnlyList<string> Confirmed)> registerQueue = new();
    private readonly RequestQueue<RestoreOperationResult> restoreQueue = new();
    private readonly RequestQueue<FetchStorePromotionOrderResult> fetchPromotionOrderQueue = new();
    private readonly RequestQueue<FetchStoreProductsVisibilityResult> fetchProductVisibilityQueue = new();
    private InAppPurchasesBindings store;

    public event Action<Transaction> OnPurchaseComplete, OnPurchaseRestored;
    public event Action<PurchaseFault> OnPurchaseFailed, OnPurchaseCancelled;
    public event Action<ExternalProcessingRequest> OnExternalProcessingRequest;

    /// <summary>How long a purchase that could not be written down waits for the next attempt.</summary>
    public TimeSpan RetryPeriod { get; set; } = TimeSpan.FromSeconds(10);

    /// <summary>A purchase to which it says no stays with the store, or noted if an earlier run has finished it.</summary>
    public Func<Transaction, bool> CanProcessPurchasesCallback { get; set; }

    public async Task<RegisterOperationResult> RegisterProducts(
        IReadOnlyList<string> consumableProductIds, IReadOnlyList<string> nonConsumableProductIds, IReadOnlyList<string> subscriptionProductIds)
    {
        (string error, IReadOnlyList<string> confirmed) = await registerQueue.Add(() =>
        {
            // After a refusal no answer follows from the store, so the request is finished here.
            // Otherwise this task and each later registration would wait forever. The bindings
            // take the non-consumable ids first, unlike this method.
            if (!store.RegisterProducts(nonConsumableProductIds, consumableProductIds, subscriptionProductIds))
                registerQueue.Finish(("Register request denied", null));
        }).ConfigureAwait(false);
        return new(error, Known(consumableProductIds), Known(nonConsumableProductIds), Known(subscriptionProductIds));

        // Keeps the asked ids that the store confirmed: of a and b with only b confirmed, b is
        // left. After a failure confirmed is null and the lists come back unfiltered, so the
        // caller has to look at the error first.
        IReadOnlyList<string> Known(IReadOnlyList<string> asked) => asked == null || confirmed == null ? asked : [.. asked.Where(confirmed.Contains)];
    }

    public bool IsProductRegistered(string productId) => !string.IsNullOrEmpty(productId) && registeredProducts.ContainsKey(productId);

    public PurchaseRequestResult PurchaseProduct(string productId, string applicationUsername, string userData)
    {
        // Noted before the store is asked, because its answer may arrive on another thread before
        // PerformPurchase returns, and Receive then looks for this data.
        records.Expect(productId, userData);
        PurchaseRequestResult result = store.PerformPurchase(productId, applicationUsername);
        // No purchase follows, so the data must not stay behind and be attached to a later
        // delivery of the same product.
        if (result != PurchaseRequestResult.OK) records.Forget(productId);
        return result;
    }

    public double PriceForProduct(string productId) => store.GetPrice(productId);
    public string CurrencyCodeForProduct(string productId) => store.GetCurrencyCode(productId);
    public string PriceStringForProduct(string productId) => store.GetPriceString(productId);
    public void ForceUpdate() => store.ForceUpdate();
    public Task<RestoreOperationResult> RestorePurchases() => restoreQueue.Add(store.RestorePurchases);

    // For stores that promote a game's products on pages of their own.
    public void SetProductStorePromotionOrder(IReadOnlyList<string> productIds) => store.SetProductStorePromotionOrder(productIds);
    public void SetProductStoreVisibility(IReadOnlyDictionary<string, PromotionVisibility> visibility) => store.SetProductStoreVisibility(visibility);

    public Task<FetchStorePromotionOrderResult> FetchProductStorePromotionOrder() => fetchPromotionOrderQueue.Add(() =>
    {
        // The current bindings return false here, so the request is answered at once with the
        // error and the queue moves on.
        if (!store.FetchProductStorePromotionOrder()) fetchPromotionOrderQueue.Finish(new("Request to fetch promotion order denied"));
    });

    public Task<FetchStoreProductsVisibilityResult> FetchProductStoreVisibility() => fetchProductVisibilityQueue.Add(() =>
    {
        if (!store.FetchProductStoreVisibility()) fetchProductVisibilityQueue.Finish(new("Request to fetch products visibility denied"));
    });

    public void OnFetchStorePromotionOrder(IReadOnlyList<string> productIds) => fetchPromotionOrderQueue.Finish(new("", productIds));

    public void OnFetchStoreProductsVisibility(IReadOnlyDictionary<string, PromotionVisibility> visibility) =>
        fetchProductVisibilityQueue.Finish(new("", visibility));

    public void SetSelfAsImplementation() => InAppPurchasesServiceProvider.Implementation = this;

    public void OnSetAsImplementation(object previousImplementation)
    {
        // Moves the listeners over, so that subscribers need not notice the change of service.
        // Each exchange also empties the former event, so the old service can no longer report to
        // them as well.
        if (previousImplementation is DefaultInAppPurchasesService previous)
        {
            OnPurchaseComplete += Interlocked.Exchange(ref previous.OnPurchaseComplete, null);
            OnPurchaseFailed += Interlocked.Exchange(ref previous.OnPurchaseFailed, null);
            OnPurchaseCancelled += Interlocked.Exchange(ref previous.OnPurchaseCancelled, null);
            OnPurchaseRestored += Interlocked.Exchange(ref previous.OnPurchaseRestored, null);
            OnExternalProcessingRequest += Interlocked.Exchange(ref previous.OnExternalProcessingRequest, null);
        }
        // Comes after the listeners are taken over, because creating the bindings registers them
        // with the plug-in, which can call back from then on.
        store = new(this);
    }

    public void OnRemovedAsImplementation() { }

    void InAppPurchasesBindingsListener.OnRegisterProductsComplete(IReadOnlyList<string> registeredProductIds)
    {
        // The ids are entered before the queue is finished below, so IsProductRegistered is
        // already true for them when the awaiting caller continues.
        foreach (string productId in registeredProductIds) registeredProducts[productId] = true;
        // Also what the store is still finishing: nobody is to pay for that again.
        foreach (Transaction paid in records.FindUnreported().Where(CanProcess)) ReportSuccess(paid);
        registerQueue.Finish(("", registeredProductIds)); // last: whoever waits to buy may just have been given it
    }

    void InAppPurchasesBindingsListener.OnRegisterProductsFailed(IReadOnlyList<string> failedProductIds) =>
        registerQueue.Finish(("Register products failed", null));

    void InAppPurchasesBindingsListener.OnRestorePurchasesComplete() => restoreQueue.Finish(new(""));
    void InAppPurchasesBindingsListener.OnRestorePurchasesFailed(string error) => restoreQueue.Finish(new(error));
    void InAppPurchasesBindingsListener.OnPurchaseProcessComplete(Transaction purchase) => Receive(purchase);
    /// <summary>
    /// Takes the same path as a new purchase. Which event is raised in the end depends on the
    /// purchase's IsRestore, not on which of these two callbacks delivered it.
    /// </summary>
    void InAppPurchasesBindingsListener.OnPurchaseProcessRestored(Transaction purchase) => Receive(purchase);
    void InAppPurchasesBindingsListener.OnFinishPurchaseComplete(string productId, string developerPayload) => RunFinishAction(productId);
    /// <summary>
    /// A failed finish releases the report too: a validated new purchase is already noted on disk
    /// by then, and the player has paid. It also keeps the product's queue in step with the store's
    /// answers.
    /// </summary>
    void InAppPurchasesBindingsListener.OnFinishPurchaseFailed(string productId, string error) => RunFinishAction(productId);

    void InAppPurchasesBindingsListener.OnPurchaseProcessFailed(string productId, int errorCode, string errorMessage) =>
        Guard.CallEach(OnPurchaseFailed, new PurchaseFault(productId, false, records.Forget(productId), errorCode, errorMessage));

    void InAppPurchasesBindingsListener.OnPurchaseProcessCancelled(string productId) =>
        Guard.CallEach(OnPurchaseCancelled, new PurchaseFault(productId, false, records.Forget(productId)));

    /// <summary>
    /// Without a callback the comparison is null != false, which is true, so everything may be
    /// processed.
    /// </summary>
    private bool CanProcess(Transaction purchase) => CanProcessPurchasesCallback?.Invoke(purchase) != false;

    private void Receive(Transaction purchase)
    {
        purchase = records.AttachUserData(purchase);
        if (!CanProcess(purchase)) return;
        // Without a judge a purchase counts as validated at once.
        if (OnExternalProcessingRequest is not { } judge)
        {
            Finish(purchase, ExternalProcessingResult.Validated);
            return;
        }
        // The judge has to complete this promise. Until then the purchase is not finished and
        // stays with the store. The continuation runs on the thread pool, not on the judge's
        // thread.
        TaskCompletionSource<ExternalProcessingResult> verdict = new();
        verdict.Task.ContinueWith(given => Finish(purchase, given.Result), TaskScheduler.Default);
        judge(new(purchase, verdict));
    }

    private void RunFinishAction(string productId)
    {
        // Takes the oldest report waiting for this product. With two purchases of one product
        // under way, the first answer reports the first of them. An answer for which nothing waits
        // is ignored.
        if (finishActions.TryGetValue(productId, out ConcurrentQueue<Action> waiting) && waiting.TryDequeue(out Action report)) report();
    }

    private void Finish(Transaction purchase, ExternalProcessingResult verdict)
    {
        // A validated new purchase must be on disk before the store closes it, since it is not
        // delivered again afterwards. If writing fails, nothing is finished and the same step is
        // tried again after RetryPeriod. Restored and rejected purchases need no note.
        if (verdict == ExternalProcessingResult.Validated && !purchase.IsRestore && !records.MarkUnreported(purchase))
        {
            Task.Delay(RetryPeriod).ContinueWith(_ =>
            {
                if (this != null) Finish(purchase, verdict); // a run that ends first leaves it to the next
            }, TaskScheduler.Default);
            return;
        }
        // The report is queued before the store is called, because the confirmation may come on
        // another thread before FinishTransaction returns and would find nothing to run.
        finishActions.GetOrAdd(purchase.ProductId, static _ => []).Enqueue(() => Report(purchase, verdict));
        store.FinishTransaction(purchase.TransactionId, developerPayload: null);
    }

    private void Report(Transaction purchase, ExternalProcessingResult verdict)
    {
        PurchaseFault fault = new(purchase.ProductId, purchase.IsRestore, purchase.UserData);
        if (verdict == ExternalProcessingResult.Validated) ReportSuccess(purchase);
        if (verdict == ExternalProcessingResult.Cancelled) Guard.CallEach(OnPurchaseCancelled, fault);
        if (verdict == ExternalProcessingResult.Invalidated)
            Guard.CallEach(OnPurchaseFailed, fault with { ErrorCode = InvalidatedCode, ErrorMessage = "Purchase invalidated" });
    }

    /// <summary>Within one frame, so that what the listeners give reaches the disk together with the note that it was given.</summary>
    private void ReportSuccess(Transaction purchase) => MainThread.Post(() =>
    {
        // A purchase can be posted twice, by a registration that finds its note and by the store's
        // confirmation. MarkReported returns true only for the first, so OnPurchaseComplete is
        // raised once. Restored purchases skip that check.
        if (purchase.IsRestore) Guard.CallEach(OnPurchaseRestored, purchase);
        else if (records.MarkReported(purchase)) Guard.CallEach(OnPurchaseComplete, purchase);
    });
}
