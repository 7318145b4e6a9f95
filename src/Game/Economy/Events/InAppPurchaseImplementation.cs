/*
 * Turns a store purchase into one "in_app_purchase" event and queues it. The kind of receipt
 * decides what proof goes along.
 */
using System.Globalization;
using Game.Analytics.Events;
using Game.Economy.Catalogue;
using Game.Purchases;

namespace Game.Economy.Events;

/// <summary>Something was bought for real money.</summary>
public sealed class InAppPurchaseImplementation : DataAsset
{
    [Field] private TransactionContext inAppContext;

    public void QueueEvent(InAppPurchaseTransactionEvent purchase)
    {
        // Apple's binary proof becomes Base64 text and goes with the transaction id; Google's is
        // text with a signature and no id. A null or unknown receipt gives "", so the event is
        // still queued.
        Transaction sale = purchase.InAppPurchaseTransaction;
        (string receipt, string signedReceipt, string transactionId) = sale.Receipt switch
        {
            AppleReceipt proof => (Convert.ToBase64String(proof.Data), null, sale.TransactionId),
            GooglePlayReceipt proof => (proof.Data, proof.Signature, null),
            StubReceipt => (StubReceipt.Data, StubReceipt.Signature, sale.TransactionId),
            _ => ("", null, null),
        };
        // The invariant culture keeps 4.99 from becoming "4,99" on some devices. A missing default
        // price is sent as -1.
        new TallyonEvent("in_app_purchase")
        {
            ["context"] = inAppContext.Name,
            ["local_currency"] = purchase.LocalCurrencyCode,
            ["local_price"] = purchase.LocalPrice.ToString("G15", CultureInfo.InvariantCulture),
            ["purchase_value"] = purchase.DefaultPrice ?? -1,
            ["receipt"] = receipt,
        }.WithProduct(purchase.Transaction.TextId, purchase.Transaction.AnalyticsTag)
            .WithUnlessEmpty("signed_receipt", signedReceipt).WithUnlessEmpty("transaction_id", transactionId).Queue();
    }
}
