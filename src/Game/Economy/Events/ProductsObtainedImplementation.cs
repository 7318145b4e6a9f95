using System.Globalization;
using Game.Analytics.Events;
using Game.Economy.Wallets;
using Game.Variables;

namespace Game.Economy.Events;

/// <summary>Something other than coins has arrived in the wallet.</summary>
public sealed class ProductsObtainedImplementation : DataAsset
{
    /// <summary>What events say in place of a number of lives that have no end.</summary>
    public const string InfiniteLivesAmount = "infinite";
    private const string InfiniteLivesProduct = "cons:InfiniteLives";

    [Field] private StringVariable matchId;
    [Field] private string[] virtualCurrencies = ["coin"];

    /// <summary>One event for each of the changes that is such a gain.</summary>
    public void TryQueueEvent(IReadOnlyCollection<ProductAmountChange> changes, string context)
    {
        foreach (ProductAmountChange change in changes)
        {
            if (virtualCurrencies.Contains(change.Product.TextId) || (int)change.DeltaAmount <= 0) continue;
            if (change.Product.TextId == InfiniteLivesProduct) QueueEvent(InfiniteLivesAmount, change, context);
            else QueueEvent(change, context);
        }
    }

    public void QueueEvent(ProductAmountChange change, string context) =>
        QueueEvent(change.DeltaAmount.ToString(CultureInfo.InvariantCulture), change, context);

    public void QueueEvent(string amount, ProductAmountChange change, string context) => new TallyonEvent("products_obtained")
    {
        ["amount"] = amount,
        ["context"] = context,
        ["product_wallet"] = change.Product.TextId == InfiniteLivesProduct ? 0 : (int)change.ToAmount,
    }.WithProduct(change.Product.TextId, change.Product.AnalyticsTag).WithUnlessEmpty("match_id", matchId.Value).Queue();
}
