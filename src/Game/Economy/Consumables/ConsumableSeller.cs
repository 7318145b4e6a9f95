using Game.Economy.Catalogue;
using Game.Economy.Events;

namespace Game.Economy.Consumables;

/// <summary>Sells consumables by the catalogue's transactions, and tells others of it.</summary>
public sealed class ConsumableSeller : DataAsset
{
    [Field] private ProductsObtainedImplementation productsObtainedImplementation;
    [Field] private VirtualCurrencyPurchaseImplementation virtualCurrencyPurchaseImplementation;
    /// <summary>The occasion told of what comes into the wallet.</summary>
    [Field] private TransactionContext virtualCurrencyTransactionContext;
    [Field] private StoreTroubleNotice storeTroubleNotice;

    /// <summary>Raised with the id of a product that could not be paid.</summary>
    public event Action<string> OnNotEnoughCoins;

    /// <summary>
    /// Takes the price and puts the product into the wallet. For coins, the answer comes before the call returns. Where there is nothing to
    /// give, only the player is told.
    /// </summary>
    public async void Charge(WalletProductVariable product, string transactionId, Action<ITransaction> onPaid, Action onFailed)
    {
        bool isSold = transactionId != ""; // what only a pocket gives has no transaction
        if (isSold && EconomyWrapper.GetTransactionProductAmount(product.ProductId, transactionId) < 1)
        {
            storeTroubleNotice.TellOf(TransactionResult.NothingToGive);
            return;
        }
        TransactionResult result = await EconomyWrapper.PerformTransaction(transactionId);
        if (result.Success)
        {
            onPaid(result.Transaction);
            return;
        }
        Guard.CallEach(OnNotEnoughCoins, product.ProductId);
        onFailed();
        storeTroubleNotice.TellOf(result);
    }

    /// <summary>Charges for something that stays in the wallet, and reports the purchase.</summary>
    /// <param name="context">The occasion on which the coins are spent.</param>
    public void Sell(WalletProductVariable product, string transactionId, TransactionContext context, Action onSold, Action onFailed) =>
        Charge(product, transactionId, sold =>
        {
            ReportAnalytics(product.Product, sold, context);
            onSold();
        }, onFailed);

    private void ReportAnalytics(IProduct product, ITransaction sold, TransactionContext context)
    {
        productsObtainedImplementation.TryQueueEvent(EconomyWrapper.GetProductAmountChanges(sold), virtualCurrencyTransactionContext.Name);
        long price = EconomyWrapper.CoinPrice(sold);
        if (price <= 0) return;
        IProduct coin = EconomyWrapper.CoinProduct();
        int left = (int)EconomyWrapper.GetProductAmountInWallet(coin);
        virtualCurrencyPurchaseImplementation.QueueEvent((int)price, left, product.TextId, product.AnalyticsTag, coin.TextId, context.Name);
    }
}
