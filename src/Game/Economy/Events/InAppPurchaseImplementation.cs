using System.Globalization;
using Game.Analytics.Events;
using Game.Economy.Catalogue;

namespace Game.Economy.Events;

/// <summary>Something was bought for real money.</summary>
public sealed class InAppPurchaseImplementation : DataAsset
{
    [Field] private TransactionContext inAppContext;

    public void QueueEvent(InAppPurchaseTransactionEvent purchase)
    {
        double? localPrice = purchase.LocalPrice;
        new TallyonEvent("in_app_purchase")
        {
            ["context"] = inAppContext.Name,
            ["local_currency"] = purchase.LocalCurrencyCode,
            ["local_price"] = localPrice?.ToString("G15", CultureInfo.InvariantCulture) ?? "invalid",
            ["purchase_value"] = purchase.DefaultPrice ?? -1,
            ["receipt"] = "",
        }.WithProduct(purchase.Transaction.TextId, purchase.Transaction.AnalyticsTag).Queue();
    }
}
