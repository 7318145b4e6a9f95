namespace Game.Purchases;

/// <summary>Sells for real money, whatever the store. It may answer on any thread.</summary>
public interface IInAppPurchasesService
{
    /// <summary>Raised once for each purchase, by a later run if this one ends first.</summary>
    event Action<Transaction> OnPurchaseComplete;
    event Action<PurchaseFault> OnPurchaseFailed;
    event Action<PurchaseFault> OnPurchaseCancelled;
    /// <summary>Raised for a purchase of earlier days that the store delivers again.</summary>
    event Action<Transaction> OnPurchaseRestored;
    /// <summary>Whoever subscribes judges each purchase before it counts.</summary>
    event Action<ExternalProcessingRequest> OnExternalProcessingRequest;

    /// <summary>Makes products known to the store, by its own ids. Only then can they be bought.</summary>
    Task<RegisterOperationResult> RegisterProducts(
        IReadOnlyList<string> consumableProductIds, IReadOnlyList<string> nonConsumableProductIds, IReadOnlyList<string> subscriptionProductIds);

    bool IsProductRegistered(string productId);

    /// <summary>Starts a purchase; its end is told by one of the events.</summary>
    /// <param name="userData">Comes back with the purchase, even if that is delivered by a later run.</param>
    PurchaseRequestResult PurchaseProduct(string productId, string applicationUsername, string userData);

    /// <summary>The price in the store's local currency.</summary>
    double PriceForProduct(string productId);
    string CurrencyCodeForProduct(string productId);
    /// <summary>The price as the store writes it.</summary>
    string PriceStringForProduct(string productId);
}

/// <summary>A purchase that came to nothing.</summary>
public readonly record struct PurchaseFault(string ProductId, bool IsRestore, string UserData, int ErrorCode = 0, string ErrorMessage = "");

public enum PurchaseRequestResult { OK = 0, Invalid = 1, Unknown = 2, NotAllowed = 3, Error = 4 }

/// <summary>A purchase that waits for its verdict.</summary>
public sealed record ExternalProcessingRequest(Transaction Transaction, TaskCompletionSource<ExternalProcessingResult> ProcessingPromise);

public enum ExternalProcessingResult { Validated = 0, Invalidated = 1, Cancelled = 2 }
