namespace Game.Purchases;

/// <param name="Error">Empty if the store did as it was asked.</param>
public abstract record StoreResult(string Error)
{
    public bool Success => Error == "";
}

/// <summary>After a success, the ids that the store knows; otherwise those that it was asked for.</summary>
public sealed record RegisterOperationResult(
    string Error,
    IReadOnlyList<string> ConsumableProductIds = null,
    IReadOnlyList<string> NonConsumableProductIds = null,
    IReadOnlyList<string> SubscriptionProductIds = null) : StoreResult(Error);

public sealed record RestoreOperationResult(string Error) : StoreResult(Error);

public sealed record FetchStorePromotionOrderResult(string Error, IReadOnlyList<string> PromotionOrder = null) : StoreResult(Error);

public sealed record FetchStoreProductsVisibilityResult(string Error, IReadOnlyDictionary<string, PromotionVisibility> ProductsVisibility = null)
    : StoreResult(Error);

public enum PromotionVisibility { Default, Show, Hide }
