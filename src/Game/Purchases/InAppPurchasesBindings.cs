using Game.Core;

namespace Game.Purchases;

/// <summary>Hears the store's answers, on the threads of its plug-in.</summary>
internal interface InAppPurchasesBindingsListener
{
    void OnRegisterProductsComplete(IReadOnlyList<string> registeredProductIds);
    void OnRegisterProductsFailed();
    /// <summary>A purchase was paid, or restored.</summary>
    void OnPurchaseProcessComplete(Transaction purchase);
    void OnPurchaseProcessFailed(string productId, int errorCode, string errorMessage);
    void OnPurchaseProcessCancelled(string productId);
    /// <param name="error">Empty after a success.</param>
    void OnRestorePurchasesEnded(string error);
    /// <summary>The store has taken a purchase off its list, or has failed to.</summary>
    void OnFinishPurchaseEnded(string productId);
}

/// <summary>The bridge to the store's plug-in. Its names and formats bind whatever stands on the other side.</summary>
public sealed class InAppPurchasesBindings : IPluginObject
{
    public const string InAppPurchasesClass = "com.corvane.inapppurchases.InAppPurchases";
    public const string GoogleProviderClass = "com.corvane.inapppurchases.providers.GoogleProvider";
    public const char FLAT_LIST_SEPARATOR = '|';

    /// <summary>Crosses the bridge in the place of a text that is not there.</summary>
    private const string NullString = @"\*N*U*L*L*//";

    private readonly IPluginObject plugin = Plugins.Find(InAppPurchasesClass);
    private readonly InAppPurchasesBindingsListener listener;

    internal InAppPurchasesBindings(InAppPurchasesBindingsListener listener)
    {
        this.listener = listener;
        const object activity = null; // a window has none
        plugin?.Call("registerProvider", Plugins.Find(GoogleProviderClass).Call("new", activity, this));
    }

    /// <summary>False if the store refuses; otherwise its answer follows.</summary>
    internal bool RegisterProducts(IEnumerable<string> nonConsumableIds, IEnumerable<string> consumableIds, IEnumerable<string> subscriptionIds) =>
        plugin?.Call("registerProducts", ToArray(nonConsumableIds), ToArray(consumableIds), ToArray(subscriptionIds)) is true;

    internal PurchaseRequestResult PerformPurchase(string productId, string accountId) =>
        plugin?.Call("performPurchase", productId, accountId) is int ordinal ? (PurchaseRequestResult)ordinal : PurchaseRequestResult.NotAllowed;

    internal void FinishTransaction(Transaction purchase) => plugin.Call("finishTransaction", purchase.TransactionId, NullString);
    internal void RestorePurchases() => plugin?.Call("restorePurchases");
    internal void ForceUpdate() => plugin?.Call("forceUpdate");
    internal double GetPrice(string productId) => plugin?.Call("getPrice", productId) as double? ?? 0;
    internal string GetCurrencyCode(string productId) => plugin?.Call("getCurrencyCode", productId) as string ?? "";
    internal string GetPriceString(string productId) => plugin?.Call("getPriceString", productId) as string ?? "";

    object IPluginObject.Call(string method, params object[] arguments)
    {
        switch (method, arguments)
        {
            case ("purchaseComplete" or "purchaseRestored", [var fields]):
                if (fields is IReadOnlyDictionary<string, object> purchase) listener.OnPurchaseProcessComplete(ReadTransaction(purchase));
                else Log.Error("The store delivered a purchase without saying which.");
                break;
            case ("purchaseFailed", [string productId, int code, var message]):
                listener.OnPurchaseProcessFailed(productId, code, (string)message);
                break;
            case ("purchaseCancelled", [string productId]):
                listener.OnPurchaseProcessCancelled(productId);
                break;
            case ("registerProductsComplete", [var ids]):
                listener.OnRegisterProductsComplete(ids is string { Length: > 0 } flat ? flat.Split(FLAT_LIST_SEPARATOR) : []);
                break;
            case ("registerProductsFailed", _):
                listener.OnRegisterProductsFailed();
                break;
            case ("restorePurchasesComplete", _):
                listener.OnRestorePurchasesEnded("");
                break;
            case ("restorePurchasesFailed", [string error]):
                listener.OnRestorePurchasesEnded(error);
                break;
            case ("finishPurchaseComplete" or "finishPurchaseFailed", [string productId, _]):
                listener.OnFinishPurchaseEnded(productId);
                break;
            default:
                throw new MissingMethodException(nameof(InAppPurchasesBindings), method);
        }
        return null;
    }

    private static string[] ToArray(IEnumerable<string> ids) => [.. ids ?? []];

    private static GooglePlayTransaction ReadTransaction(IReadOnlyDictionary<string, object> fields) =>
        new((string)fields["_productId"], (bool)fields["_isRestore"], (string)fields["_orderId"], (bool)fields["_isPendingPayment"])
        {
            TransactionId = (string)fields["_token"],
            Receipt = new GooglePlayReceipt((string)fields["_receiptData"], (string)fields["_signature"]),
            PurchaseDate = ReadDate((double)fields["_purchaseDate"]),
            SubscriptionExpirationDate = ReadDate((double)fields["_subscriptionExpirationDate"]),
        };

    private static DateTime? ReadDate(double seconds) => seconds >= 0 ? DateTime.UnixEpoch.AddMilliseconds(Math.Round(seconds * 1000)) : null;
}
