using Game.Core;

namespace Game.Purchases;

/// <summary>The current purchase service.</summary>
public static class InAppPurchasesServiceProvider
{
    public static IInAppPurchasesService Implementation
    {
        get => ServiceProvider<IInAppPurchasesService, DefaultInAppPurchasesService>.Implementation;
        set => ServiceProvider<IInAppPurchasesService, DefaultInAppPurchasesService>.Implementation = value;
    }
}

/// <summary>Answers where there is no store: nothing can be bought.</summary>
public sealed class DefaultInAppPurchasesService : DataAsset, IInAppPurchasesService
{
    public event Action<Transaction> OnPurchaseComplete { add { } remove { } }
    public event Action<PurchaseFault> OnPurchaseFailed { add { } remove { } }
    public event Action<PurchaseFault> OnPurchaseCancelled { add { } remove { } }
    public event Action<Transaction> OnPurchaseRestored { add { } remove { } }

    public Task<RegisterOperationResult> RegisterProducts(
        IReadOnlyList<string> consumableProductIds, IReadOnlyList<string> nonConsumableProductIds, IReadOnlyList<string> subscriptionProductIds) =>
        Task.FromResult(new RegisterOperationResult("Register request denied"));

    public bool IsProductRegistered(string productId) => false;
    public PurchaseRequestResult PurchaseProduct(string productId, string applicationUsername, string userData) => PurchaseRequestResult.NotAllowed;
    public double PriceForProduct(string productId) => 0;
    public string CurrencyCodeForProduct(string productId) => "";
    public string PriceStringForProduct(string productId) => "";
}
