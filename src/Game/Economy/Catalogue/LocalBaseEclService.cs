/*
 * Carries out transactions against the wallet, either at once or after a payment in the store. A
 * product cost goes straight from StartTransaction to Settle. A store cost goes through Buy, which
 * queues a Waiting and lets Ask put the request; the store's events later reach the handlers here,
 * which settle the purchase and complete the waiting task through Answer. Those events arrive only
 * between OnSetAsImplementation and OnRemovedAsImplementation, so a purchase needs the service to
 * be installed. The queue is shared between threads and is touched only under its lock.
 */
using Game.Core;
using Game.Economy.Wallets;
using Game.Purchases;
using Game.Users;

namespace Game.Economy.Catalogue;

/// <summary>Carries out transactions, whatever the catalogue is read from.</summary>
public abstract class LocalBaseEclService : IEclService, IServiceImplementation
{
    // The purchases that wait for the store's answer, oldest first.
    private readonly List<Waiting> pendingTransactions = [];

    public event Action<TransactionEvent> OnTransactionEvent;

    public abstract IReadOnlyList<IProduct> Products { get; }
    public abstract IReadOnlyList<ITransaction> Transactions { get; }
    public abstract IProduct GetProduct(string textId);
    public abstract IBundle GetBundle(string textId);
    public abstract ITransaction GetTransaction(string textId);

    /// <summary>
    /// The order of the cases matters: a store cost with an empty bundle must be turned down before
    /// Buy can ask for money. A null cost falls to the last case and fails without touching the
    /// wallet.
    /// </summary>
    public async Task<TransactionResult> StartTransaction(ITransaction transaction) => transaction.Cost switch
    {
        IProductCost cost => new(transaction, Settle(transaction, cost.ProductAmounts)),
        IInAppPurchaseCost when transaction.Bundle.ProductAmounts.Count == 0 => new(transaction, false, StoreTrouble.Failed), // nobody pays for nothing
        IInAppPurchaseCost cost => await Buy(transaction, cost),
        _ => new(transaction, false),
    };

    /// <summary>Whether there is anything to give for what the player has paid. Broken tables may hide it, and a release may have dropped it.</summary>
    public bool CanGive(Transaction purchase)
    {
        // An unknown purchase makes the left side null, and null > 0 is false, so it is treated
        // like an empty bundle.
        if (FindTransaction(purchase)?.Bundle.ProductAmounts.Count > 0) return true;
        Log.Error($"The purchase \"{purchase.ProductId}\" was paid, but there is nothing to give for it. It waits until the tables know it again.");
        // Ends the wait of whoever is buying this product now. A restore answers no one, or it
        // would use up the answer meant for a buyer of the same product.
        if (!purchase.IsRestore) Answer(purchase.ProductId, false, StoreTrouble.Failed);
        return false;
    }

    public void SetSelfAsImplementation() => EclServiceProvider.Implementation = this;

    public void OnSetAsImplementation(object previousImplementation)
    {
        // Adding null changes nothing, so it does not matter if nobody subscribed early.
        if (previousImplementation is EclServiceDefaultImpl early) OnTransactionEvent += early.TakeSubscribers();
        IInAppPurchasesService store = InAppPurchasesServiceProvider.Implementation;
        store.OnPurchaseComplete += OnPurchaseSuccess;
        // Restored and completed purchases share a handler, which tells them apart by IsRestore.
        store.OnPurchaseRestored += OnPurchaseSuccess;
        store.OnPurchaseFailed += OnPurchaseFailed;
        store.OnPurchaseCancelled += OnPurchaseCancelled;
    }

    public void OnRemovedAsImplementation()
    {
        // Handlers left behind would let this service go on settling purchases beside its
        // successor, and one payment could be given twice.
        IInAppPurchasesService store = InAppPurchasesServiceProvider.Implementation;
        store.OnPurchaseComplete -= OnPurchaseSuccess;
        store.OnPurchaseRestored -= OnPurchaseSuccess;
        store.OnPurchaseFailed -= OnPurchaseFailed;
        store.OnPurchaseCancelled -= OnPurchaseCancelled;
    }

    /// <summary>Takes the price from the wallet and puts the bundle in, both or neither.</summary>
    /// <param name="purchase">What was paid in the store instead.</param>
    private bool Settle(ITransaction transaction, IReadOnlyList<ProductAmount> price, Transaction purchase = null)
    {
        // A wallet that cannot be changed, or that refuses the exchange, ends here, before any
        // event is raised.
        if (WalletServiceProvider.Implementation is not IChangeableWallet wallet ||
            !wallet.DebitAndCredit(price, transaction.Bundle.ProductAmounts, out IReadOnlyCollection<ProductAmountChange> changes)) return false;
        // IsLate is worked out while the buyer is still in the queue, so Settle has to run before
        // Answer removes that entry.
        Guard.CallEach(OnTransactionEvent, purchase == null
            ? new TransactionEvent(transaction, changes)
            : new InAppPurchaseTransactionEvent(transaction, changes, purchase) { IsLate = !IsAwaited(purchase) });
        return true;
    }

    /// <summary>Has the player pay in the store, and waits until that is done.</summary>
    private async Task<TransactionResult> Buy(ITransaction transaction, IInAppPurchaseCost cost)
    {
        // The task is completed from within the store's callbacks; this option keeps the buyer's
        // continuation from running inside them.
        Waiting waiting = new(cost.InAppPurchaseId, transaction, new(TaskCreationOptions.RunContinuationsAsynchronously));
        lock (pendingTransactions) pendingTransactions.Add(waiting); // the answer may come before the question has been put
        try
        {
            Ask(waiting, cost.Type);
            return await waiting.Answer.Task;
        }
        finally
        {
            // Answer has often removed the entry already, and then this does nothing. It matters
            // when Ask ends the wait itself, by a failure or an exception. Records compare by
            // value, but each Waiting has its own completion source, so a second purchase of the
            // same product is not removed by mistake.
            lock (pendingTransactions) pendingTransactions.Remove(waiting);
        }
    }

    /// <summary>Opens the store's sheet; unless the store, just reached, has delivered what an earlier run had paid for.</summary>
    private static async void Ask(Waiting buyer, InAppPurchaseType? type)
    {
        // Nobody can await an async void method, so an exception has to be passed on through the
        // buyer's task, or Buy would wait for ever.
        try
        {
            IInAppPurchasesService store = InAppPurchasesServiceProvider.Implementation;
            bool isKnown = store.IsProductRegistered(buyer.ProductId) || await Register(store, buyer.ProductId, type);
            // Registering may have brought in an earlier payment for this product, which answered
            // the buyer. Going on would charge a second time.
            if (buyer.Answer.Task.IsCompleted) return;
            // OK only means that the request was accepted; the outcome comes through the store's
            // events. TrySetResult does no harm if one of them was quicker.
            if (!isKnown || store.PurchaseProduct(buyer.ProductId, UserService.User?.UserId, buyer.Transaction.TextId) != PurchaseRequestResult.OK)
                buyer.Answer.TrySetResult(new(buyer.Transaction, false, StoreTrouble.Unreachable));
        }
        catch (Exception fault)
        {
            buyer.Answer.TrySetException(fault);
        }
    }

    private static async Task<bool> Register(IInAppPurchasesService store, string productId, InAppPurchaseType? type)
    {
        // Without a known type there is no list to register the product in, and Ask reports the
        // store as unreachable.
        if (type == null) return false;
        return (await store.RegisterProducts(
            OfType(InAppPurchaseType.Consumable), OfType(InAppPurchaseType.NonConsumable), OfType(InAppPurchaseType.Subscription))).Success;

        // Just one of the three lists holds the product: a non-consumable gives [], [productId],
        // [].
        string[] OfType(InAppPurchaseType wanted) => type == wanted ? [productId] : [];
    }

    /// <summary>The player has paid, perhaps in an earlier run.</summary>
    private void OnPurchaseSuccess(Transaction purchase)
    {
        ITransaction bought = FindTransaction(purchase);
        // The price is empty because the store has taken the money already; the wallet is only
        // credited.
        bool isGiven = bought != null && Settle(bought, [], purchase);
        if (!isGiven) Log.Error($"The purchase \"{purchase.ProductId}\" was paid, but there is nothing to give for it.");
        if (!purchase.IsRestore) Answer(purchase.ProductId, isGiven);
    }

    private void OnPurchaseFailed(PurchaseFault fault)
    {
        if (!fault.IsRestore) Answer(fault.ProductId, false, StoreTrouble.Failed);
    }

    private void OnPurchaseCancelled(PurchaseFault fault)
    {
        // Cancelling leaves the trouble at None, which lets the caller tell it from a failure.
        if (!fault.IsRestore) Answer(fault.ProductId, false);
    }

    private bool IsAwaited(Transaction purchase)
    {
        lock (pendingTransactions) return pendingTransactions.Exists(waiting => waiting.ProductId == purchase.ProductId);
    }

    /// <summary>
    /// The user data, read as a text id, comes first, because several transactions may sell the
    /// same store product. If it is missing or unknown, the first transaction with that product id
    /// is taken.
    /// </summary>
    private ITransaction FindTransaction(Transaction purchase) =>
        (purchase.UserData == null ? null : GetTransaction(purchase.UserData)) ??
        Transactions.FirstOrDefault(transaction => transaction.Cost is IInAppPurchaseCost cost && cost.InAppPurchaseId == purchase.ProductId);

    private void Answer(string productId, bool success, StoreTrouble trouble = StoreTrouble.None)
    {
        Waiting oldest;
        lock (pendingTransactions)
        {
            // Entries are added at the end, so Find returns the oldest. Two buyers of one product
            // need two answers, and removing the entry under the same lock keeps both answers from
            // going to the first.
            oldest = pendingTransactions.Find(waiting => waiting.ProductId == productId);
            if (oldest != null) pendingTransactions.Remove(oldest);
        }
        // Completed outside the lock. With no one waiting, as for a payment from an earlier run,
        // there is nothing to do.
        oldest?.Answer.TrySetResult(new(oldest.Transaction, success, trouble));
    }

    private sealed record Waiting(string ProductId, ITransaction Transaction, TaskCompletionSource<TransactionResult> Answer);
}
