using Game.Core;

namespace Game.Economy.Catalogue;

/// <summary>The current catalogue service.</summary>
public static class EclServiceProvider
{
    public static IEclService Implementation
    {
        get => ServiceProvider<IEclService, EclServiceDefaultImpl>.Implementation;
        set => ServiceProvider<IEclService, EclServiceDefaultImpl>.Implementation = value;
    }
}

/// <summary>An empty catalogue, for the time before the tables are read.</summary>
public sealed class EclServiceDefaultImpl : DataAsset, IEclService
{
    public event Action<TransactionEvent> OnTransactionEvent;

    public IReadOnlyList<IProduct> Products => [];
    public IReadOnlyList<ITransaction> Transactions => [];

    public IProduct GetProduct(string textId) => null;
    public IBundle GetBundle(string textId) => null;
    public ITransaction GetTransaction(string textId) => null;
    public Task<TransactionResult> StartTransaction(ITransaction transaction) => Task.FromResult(new TransactionResult(transaction, false));

    /// <summary>Hands those who subscribed early to the service that comes after.</summary>
    internal Action<TransactionEvent> TakeSubscribers()
    {
        Action<TransactionEvent> subscribers = OnTransactionEvent;
        OnTransactionEvent = null;
        return subscribers;
    }
}
