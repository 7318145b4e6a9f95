using Game.Economy.Wallets;
using Game.Purchases;

namespace Game.Economy.Catalogue;

/// <summary>Knows what there is to have, and carries out transactions. Callable from any thread.</summary>
public interface IEclService
{
    /// <summary>Raised after every transaction that succeeded, on whatever thread it did.</summary>
    event Action<TransactionEvent> OnTransactionEvent;

    IReadOnlyList<IProduct> Products { get; }
    IReadOnlyList<ITransaction> Transactions { get; }

    /// <summary>The entry with this text id, or null.</summary>
    IProduct GetProduct(string textId);
    /// <inheritdoc cref="GetProduct"/>
    IBundle GetBundle(string textId);
    /// <inheritdoc cref="GetProduct"/>
    ITransaction GetTransaction(string textId);

    /// <summary>Takes the cost and gives the bundle, or changes nothing.</summary>
    Task<TransactionResult> StartTransaction(ITransaction transaction);
}

/// <param name="Transaction">It may be null if there was none to carry out.</param>
public readonly record struct TransactionResult(ITransaction Transaction, bool Success, StoreTrouble Trouble = StoreTrouble.None)
{
    /// <summary>For what is sold although the tables lack its contents: nobody pays for nothing.</summary>
    public static TransactionResult NothingToGive => new(null, false, StoreTrouble.Failed);
}

/// <summary>What the store had to do with a purchase that came to nothing. A player who thinks better of it is no trouble.</summary>
public enum StoreTrouble { None, Unreachable, Failed }

/// <param name="Changes">What the transaction changed in the wallet.</param>
public record TransactionEvent(ITransaction Transaction, IReadOnlyCollection<ProductAmountChange> Changes);

/// <summary>Tells of a transaction that was paid with real money.</summary>
public sealed record InAppPurchaseTransactionEvent(
    ITransaction Transaction, IReadOnlyCollection<ProductAmountChange> Changes, Transaction InAppPurchaseTransaction) : TransactionEvent(Transaction, Changes)
{
    /// <summary>Whether nobody waits for it, because it was paid in an earlier run.</summary>
    public bool IsLate { get; init; }

    public double LocalPrice { get; } = InAppPurchasesServiceProvider.Implementation.PriceForProduct(InAppPurchaseTransaction.ProductId);
    public string LocalCurrencyCode { get; } = InAppPurchasesServiceProvider.Implementation.CurrencyCodeForProduct(InAppPurchaseTransaction.ProductId);
    /// <summary>In dollars.</summary>
    public double? DefaultPrice { get; } = (Transaction.Cost as IInAppPurchaseCost)?.GetAmount();
}
