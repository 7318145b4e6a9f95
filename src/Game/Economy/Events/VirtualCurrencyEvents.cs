using Game.Analytics.Events;
using Game.Economy.Catalogue;
using Game.Economy.Wallets;
using Game.Variables;

namespace Game.Economy.Events;

/// <summary>Coins have arrived in the wallet.</summary>
public sealed class VirtualCurrencyObtainedImplementation : DataAsset
{
    [Field] private StringVariable matchId;
    [Field] private string[] virtualCurrencies = ["coin"];

    /// <summary>One event for each of the changes that is such a gain.</summary>
    public void TryQueueEvent(IReadOnlyCollection<ProductAmountChange> changes, string context)
    {
        foreach (ProductAmountChange change in changes)
            if (virtualCurrencies.Contains(change.Product.TextId) && change.DeltaAmount > 0) QueueEvent(change, context);
    }

    public void QueueEvent(ProductAmountChange change, string context) => new TallyonEvent("virtual_currency_obtained")
    {
        ["context"] = context,
        ["currency_amount"] = (int)change.DeltaAmount,
        ["currency_name"] = change.Product.TextId,
        ["wallet_post_transaction"] = (int)change.ToAmount,
    }.WithUnlessEmpty("match_id", matchId.Value).Queue();
}

/// <summary>Coins were spent on something.</summary>
public sealed class VirtualCurrencyPurchaseImplementation : DataAsset
{
    [Field] private StringVariable matchId;

    /// <inheritdoc cref="QueueEvent(string, string, ProductAmountChange, string)"/>
    public void QueueEvent(TransactionEvent transactionEvent, ProductAmountChange change, string context) =>
        QueueEvent(transactionEvent.Transaction.TextId, transactionEvent.Transaction.AnalyticsTag, change, context);

    /// <param name="change">That of the currency. Nothing is sent unless it is a loss.</param>
    public void QueueEvent(string productId, string analyticsTag, ProductAmountChange change, string context)
    {
        if (change.DeltaAmount < 0) QueueEvent((int)-change.DeltaAmount, (int)change.ToAmount, productId, analyticsTag, change.Product.TextId, context);
    }

    /// <param name="walletAmount">What is left of the currency.</param>
    public void QueueEvent(int cost, int walletAmount, string productId, string analyticsTag, string currencyName, string context) =>
        new TallyonEvent("virtual_currency_purchase")
        {
            ["context"] = context,
            ["currency_amount"] = cost,
            ["currency_name"] = currencyName,
            ["wallet_post_transaction"] = walletAmount,
        }.WithProduct(productId, analyticsTag).WithUnlessEmpty("match_id", matchId.Value).Queue();
}
