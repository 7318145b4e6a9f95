/*
 * Shows how much of a product one transaction gives and its price in coins, then has the seller
 * charge for it. The popup closes only once the seller reports success.
 */
using Engine.Interface;
using Game.UI.Popups;

namespace Game.Economy.Consumables;

/// <summary>Sells a helper for coins. It goes into the wallet, and is not used yet.</summary>
public sealed class ConsumablePurchasePopup : Popup
{
    [Field] private ConsumableProductCommand consumableProductCommand;
    [Field] private ConsumableSeller seller;
    [Field] private Label transactionAmountLabel;
    [Field] private Label transactionCostLabel;

    private WalletProductVariable Product => consumableProductCommand.Product;
    /// <summary>
    /// The command may lack a transaction elsewhere, but here it must have one, as its value is
    /// read unchecked.
    /// </summary>
    private string TransactionId => consumableProductCommand.ConsumableTransaction.Value;

    /// <summary>
    /// When the transaction gives none of the product, Charge runs neither callback, so the popup
    /// stays open.
    /// </summary>
    public void BuyConsumable() =>
        seller.Sell(Product, TransactionId, consumableProductCommand.TransactionContext, ClosePopup, consumableProductCommand.ExecuteFailCommand);

    protected override void Initialize()
    {
        base.Initialize();
        transactionAmountLabel.Text = EconomyWrapper.GetTransactionProductAmount(Product.ProductId, TransactionId).ToString();
        transactionCostLabel.Text = $"{EconomyWrapper.CoinPrice(TransactionId)} <sprite index=\"onecoin\">";
    }
}
