/*
 * Translates between typed C# calls and the plug-in's calls by name, in both directions. Outgoing
 * methods turn a missing or unexpected result into a plain refusal, zero or empty text. Incoming
 * calls arrive at IPluginObject.Call, which picks the listener's method by name and arguments,
 * after converting purchases and id lists. Since the names are plain strings, the compiler does
 * not notice when one of them no longer matches the other side.
 */
using Game.Core;

namespace Game.Purchases;

/// <summary>
/// The bridge to the store's plug-in, to which it is a "com.corvane.inapppurchases.ProviderDelegate". Its names and formats bind whatever
/// stands on the other side.
/// </summary>
public sealed class InAppPurchasesBindings : IPluginObject
{
    public const string InAppPurchasesClass = "com.corvane.inapppurchases.InAppPurchases";
    public const string GoogleProviderClass = "com.corvane.inapppurchases.providers.GoogleProvider";
    public const string TransactionClass = "com.corvane.inapppurchases.Transaction";
    public const char FLAT_LIST_SEPARATOR = '|';
    /// <summary>Crosses the bridge in the place of a text that is not there.</summary>
    private const string NullString = @"\*N*U*L*L*//";

    private readonly IPluginObject plugin = Plugins.Find(InAppPurchasesClass);
    private readonly InAppPurchasesBindingsListener listener;

    internal InAppPurchasesBindings(InAppPurchasesBindingsListener listener)
    {
        // Set before the registration below, which hands this object to the plug-in; a call
        // arriving from then on needs the listener.
        this.listener = listener;
        const object activity = null; // a window has none
        // Without a plug-in the ?. skips the arguments as well, so the provider is not even looked
        // up.
        plugin?.Call("registerProvider", Plugins.Find(GoogleProviderClass).Call("new", activity, this));
    }

    /// <summary>False if the store refuses; otherwise its answer follows.</summary>
    internal bool RegisterProducts(IEnumerable<string> nonConsumableIds, IEnumerable<string> consumableIds, IEnumerable<string> subscriptionIds) =>
        plugin?.Call("registerProducts", ToArray(nonConsumableIds), ToArray(consumableIds), ToArray(subscriptionIds)) is true;

    /// <summary>
    /// The plug-in's number is cast straight to the enum, so the enum's values must stay as they
    /// are: 0 is OK, 3 is NotAllowed. No plug-in, or a result that is not an int, gives NotAllowed.
    /// </summary>
    internal PurchaseRequestResult PerformPurchase(string productId, string accountId) =>
        plugin?.Call("performPurchase", productId, accountId) is int ordinal ? (PurchaseRequestResult)ordinal : PurchaseRequestResult.NotAllowed;

    /// <summary>
    /// A null payload crosses as NullString. The finishPurchaseComplete case below turns it back
    /// into null.
    /// </summary>
    internal void FinishTransaction(string token, string developerPayload) => plugin.Call("finishTransaction", token, developerPayload ?? NullString);

    /// <summary>The same, but the store is handed the whole purchase.</summary>
    internal void FinishTransaction(GooglePlayTransaction purchase, string developerPayload) =>
        plugin.Call("finishTransaction", TransactionFields.ConvertToJavaTransaction(purchase), developerPayload ?? NullString);

    internal void RestorePurchases() => plugin?.Call("restorePurchases");
    internal void ForceUpdate() => plugin?.Call("forceUpdate");
    internal bool IsProductInHistory(string productId) => plugin?.Call("isProductInHistory", productId) is true;
    /// <summary>
    /// Only a boxed double counts. No plug-in, null or a number of another type gives 0.
    /// </summary>
    internal double GetPrice(string productId) => plugin?.Call("getPrice", productId) as double? ?? 0;
    internal string GetCurrencyCode(string productId) => plugin?.Call("getCurrencyCode", productId) as string ?? "";
    internal string GetPriceString(string productId) => plugin?.Call("getPriceString", productId) as string ?? "";

    // This store promotes no products on pages of its own: it takes no order for them, and refuses to tell one.
    internal void SetProductStorePromotionOrder(IReadOnlyList<string> productIds) { }
    internal void SetProductStoreVisibility(IReadOnlyDictionary<string, PromotionVisibility> visibility) { }
    /// <summary>
    /// False tells the service that no answer will follow, so it finishes the request itself.
    /// </summary>
    internal bool FetchProductStorePromotionOrder() => false;
    internal bool FetchProductStoreVisibility() => false;

    object IPluginObject.Call(string method, params object[] arguments)
    {
        // A case needs the right name, the right number of arguments and the right types. A
        // product id declared as string must not be null, while a var argument may be, and its
        // cast to string lets null through. So purchaseFailed with a null message is delivered,
        // but with a null product id it ends in the exception below.
        switch (method, arguments)
        {
            case ("purchaseComplete", [var purchase]):
                Deliver(purchase, listener.OnPurchaseProcessComplete);
                break;
            case ("purchaseRestored", [var purchase]):
                Deliver(purchase, listener.OnPurchaseProcessRestored);
                break;
            case ("purchaseFailed", [string productId, int code, var message]):
                listener.OnPurchaseProcessFailed(productId, code, (string)message);
                break;
            case ("purchaseCancelled", [string productId]):
                listener.OnPurchaseProcessCancelled(productId);
                break;
            case ("registerProductsComplete", [var ids]):
                listener.OnRegisterProductsComplete(FlatStringToList(ids));
                break;
            case ("registerProductsFailed", [var ids]):
                listener.OnRegisterProductsFailed(FlatStringToList(ids));
                break;
            case ("restorePurchasesComplete", []):
                listener.OnRestorePurchasesComplete();
                break;
            case ("restorePurchasesFailed", [var error]):
                listener.OnRestorePurchasesFailed((string)error);
                break;
            case ("finishPurchaseComplete", [string productId, var payload]):
                listener.OnFinishPurchaseComplete(productId, payload is NullString ? null : (string)payload);
                break;
            case ("finishPurchaseFailed", [string productId, var error]):
                listener.OnFinishPurchaseFailed(productId, (string)error);
                break;
            default:
                throw new MissingMethodException(nameof(InAppPurchasesBindings), method);
        }
        // The plug-in gets no result from any of these calls.
        return null;
    }

    private static void Deliver(object pluginObject, Action<Transaction> receive)
    {
        // A purchase that can't be converted is only logged. The listener isn't called, so it is
        // neither noted nor finished.
        if (TransactionFields.ConvertToTransaction(pluginObject) is { } purchase) receive(purchase);
        else Log.Error("The store delivered a purchase without saying which.");
    }

    /// <summary>
    /// A null list becomes an empty array, so callers may leave out a kind of product.
    /// </summary>
    private static string[] ToArray(IEnumerable<string> ids) => [.. ids ?? []];

    /// <summary>
    /// "a|b" gives a and b. Null, empty text or another type gives an empty list, where Split alone
    /// would turn empty text into one empty id.
    /// </summary>
    private static string[] FlatStringToList(object ids) => ids is string { Length: > 0 } flat ? flat.Split(FLAT_LIST_SEPARATOR) : [];
}
