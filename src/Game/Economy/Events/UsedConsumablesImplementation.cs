using System.Globalization;
using Game.Analytics.Events;
using Game.Economy.Catalogue;
using Game.Economy.Wallets;
using Game.Variables;
using Game.Variables.Commands;

namespace Game.Economy.Events;

/// <summary>Something other than coins was used up.</summary>
public sealed class UsedConsumablesImplementation : DataAsset
{
    [Field] private StringVariable matchId;
    /// <summary>Set by whoever retries a level; it counts for one event.</summary>
    [Field] private BoolVariable isNextUsedConsumableContextRetry;
    [Field] private ScriptableEvent onMatchStart;
    [Field] private TransactionContext playLevelTransactionContext;
    [Field] private TransactionContext retryTransactionContext;

    private ProductAmountChange paidForNextMatch;

    /// <summary>Reports a loss when the next match starts, so that it has that match's id. Of several, the last one counts.</summary>
    public void QueueEvent(ProductAmountChange change)
    {
        if (change.DeltaAmount >= 0) return;
        paidForNextMatch = change;
        onMatchStart.OnTriggered -= QueueOnNextMatchStart;
        onMatchStart.OnTriggered += QueueOnNextMatchStart;
    }

    /// <param name="walletAmount">What is left of the product.</param>
    public void QueueWithProduct(IProduct product, int walletAmount, string amount)
    {
        bool isRetry = isNextUsedConsumableContextRetry.Value;
        if (isRetry) isNextUsedConsumableContextRetry.Value = false;
        Queue(product, walletAmount, amount, (isRetry ? retryTransactionContext : playLevelTransactionContext).Name);
    }

    /// <summary>Reports what was lost by choosing another copy of the progress.</summary>
    public void QueueEventConflictResolution(ProductAmountChange change, string eventContext)
    {
        if (change.DeltaAmount < 0) Queue(change.Product, (int)change.ToAmount, (-change.DeltaAmount).ToString(CultureInfo.InvariantCulture), eventContext);
    }

    private void QueueOnNextMatchStart()
    {
        onMatchStart.OnTriggered -= QueueOnNextMatchStart;
        float amount = -paidForNextMatch.DeltaAmount;
        QueueWithProduct(paidForNextMatch.Product, (int)paidForNextMatch.ToAmount, amount.ToString("G7", CultureInfo.InvariantCulture));
    }

    private void Queue(IProduct product, int walletAmount, string amount, string context) => new TallyonEvent("used_consumables")
    {
        ["amount"] = amount,
        ["consumable_wallet"] = walletAmount,
        ["context"] = context,
        ["match_id"] = matchId.Value,
        ["product_id"] = product.TextId,
        ["product_sub_family"] = AnalyticsTagParser.Parse(product.TextId, product.AnalyticsTag).SubFamily,
    }.Queue();
}
