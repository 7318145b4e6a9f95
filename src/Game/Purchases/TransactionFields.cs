/*
 * Translates purchases between the plug-in's dictionary and GooglePlayTransaction. Both directions
 * use the same nine keys, so a key changed in one method must change in the other. SecondsOf and
 * DateOf mirror each other in the same way, with -1 written for a date that is missing.
 */
using Game.Core;

namespace Game.Purchases;

/// <summary>A purchase as the store's plug-in has it: an object of nine fields. Dates are seconds since 1970 in UTC, and negative for none.</summary>
internal static class TransactionFields
{
    /// <summary>
    /// Null, or an object that is no dictionary, gives null. Dates must be boxed doubles, as
    /// unboxing does not convert an int.
    /// </summary>
    public static GooglePlayTransaction ConvertToTransaction(object pluginObject) => pluginObject is not IDictionary<string, object> fields ? null :
        new((string)fields["_productId"], (bool)fields["_isRestore"], (string)fields["_orderId"], (bool)fields["_isPendingPayment"])
        {
            TransactionId = (string)fields["_token"],
            Receipt = new GooglePlayReceipt((string)fields["_receiptData"], (string)fields["_signature"]),
            PurchaseDate = DateOf((double)fields["_purchaseDate"]),
            SubscriptionExpirationDate = DateOf((double)fields["_subscriptionExpirationDate"]),
        };

    public static GooglePlayTransaction[] ConvertToTransactionsArray(object[] pluginObjects) => Array.ConvertAll(pluginObjects, ConvertToTransaction);

    public static IDictionary<string, object> ConvertToJavaTransaction(GooglePlayTransaction purchase)
    {
        var fields = (IDictionary<string, object>)Plugins.Find(InAppPurchasesBindings.TransactionClass).Call("new");
        // A StubReceipt or no receipt leaves this null, and then data and signature are sent as
        // null.
        var receipt = purchase.Receipt as GooglePlayReceipt;
        fields["_token"] = purchase.TransactionId;
        fields["_productId"] = purchase.ProductId;
        fields["_receiptData"] = receipt?.Data;
        fields["_signature"] = receipt?.Signature;
        fields["_orderId"] = purchase.OrderId;
        fields["_purchaseDate"] = SecondsOf(purchase.PurchaseDate);
        fields["_subscriptionExpirationDate"] = SecondsOf(purchase.SubscriptionExpirationDate);
        fields["_isRestore"] = purchase.IsRestore;
        fields["_isPendingPayment"] = purchase.IsPendingPayment;
        return fields;
    }

    /// <summary>
    /// Zero is a date, the epoch itself; 1.5 gives 1500 ms after it. Rounding removes the binary
    /// error of the fraction.
    /// </summary>
    private static DateTime? DateOf(double seconds) => seconds >= 0 ? DateTime.UnixEpoch.AddMilliseconds(Math.Round(seconds * 1000)) : null;

    /// <summary>
    /// The subtraction ignores the date's Kind, so a local time would be off by its offset.
    /// </summary>
    private static double SecondsOf(DateTime? date) => (date - DateTime.UnixEpoch)?.TotalSeconds ?? -1;
}
