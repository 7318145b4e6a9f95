using Game.Core;
using Game.Economy.Wallets;

namespace Game.Economy.Catalogue;

/// <summary>Carries out transactions, whatever the catalogue is read from.</summary>
public abstract class LocalBaseEclService : IEclService, IServiceImplementation
{
    public event Action<TransactionEvent> OnTransactionEvent;

    public abstract IReadOnlyList<IProduct> Products { get; }
    public abstract IReadOnlyList<ITransaction> Transactions { get; }
    public abstract IProduct GetProduct(string textId);
    public abstract IBundle GetBundle(string textId);
    public abstract ITransaction GetTransaction(string textId);

    public Task<TransactionResult> StartTransaction(ITransaction transaction) =>
        Task.FromResult(new TransactionResult(transaction, transaction.Cost is IProductCost cost && Settle(transaction, cost.ProductAmounts)));

    public void SetSelfAsImplementation() => EclServiceProvider.Implementation = this;

    public virtual void OnSetAsImplementation(object previousImplementation)
    {
        if (previousImplementation is EclServiceDefaultImpl early) OnTransactionEvent += early.TakeSubscribers();
    }

    public virtual void OnRemovedAsImplementation() { }

    /// <summary>Takes the price from the wallet and puts the bundle in, both or neither.</summary>
    private bool Settle(ITransaction transaction, IReadOnlyList<ProductAmount> price)
    {
        if (WalletServiceProvider.Implementation is not IChangeableWallet wallet ||
            !wallet.DebitAndCredit(price, transaction.Bundle.ProductAmounts, out IReadOnlyCollection<ProductAmountChange> changes)) return false;
        OnTransactionEvent?.Invoke(new TransactionEvent(transaction, changes));
        return true;
    }
}
