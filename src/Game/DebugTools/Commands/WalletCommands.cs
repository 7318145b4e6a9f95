/*
 * Commands that change what the player's wallet holds. Awarding a product and setting the coins
 * both go through AddProductAmount, which credits or debits the wallet directly, while clearing
 * debits all matching products in one call. These need a wallet that is an IChangeableWallet.
 * PerformTransactionCommand instead has the economy service run a transaction from the catalogue
 * and logs how it ended.
 */
using Game.Economy;
using Game.Economy.Catalogue;
using Game.Economy.Wallets;
using Game.Variables.Commands;

namespace Game.DebugTools.Commands;

public sealed class ChangeProductCommand : Command
{
    [Field] private string productId = "";
    [Field] private long amount = 1;

    public override string Description => $"Award Product {productId} x {amount}";

    /// <summary>Changes the wallet without a transaction, and so without a report. A negative amount is taken away.</summary>
    public static void AddProductAmount(string productId, long amount)
    {
        // The error is logged in two cases: the current wallet cannot be changed directly, or the
        // product is unknown.
        if (WalletServiceProvider.Implementation is not IChangeableWallet wallet || EconomyWrapper.GetProduct(productId) is not { } product)
        {
            Log.Error($"No available product called {productId}");
            return;
        }
        // The sign chooses the direction, and the wallet is given a positive amount: -5 becomes a
        // debit of 5.
        if (amount < 0) wallet.Debit([new(product, -amount)]);
        else wallet.Credit([new(product, amount)]);
        Log.Info($"Changed Wallet to have {wallet.GetAmount(product)} of {productId}");
    }

    public override void Execute()
    {
        if (amount != 0) AddProductAmount(productId, amount);
    }
}

public sealed class SetCoinsCommand : Command
{
    [Field] private WalletProductVariable coins;
    [Field] private long amount;

    public override string Description => $"Set Coins to {amount}";

    /// <summary>
    /// Turns the target into a difference: with 300 coins and a target of 100, it passes on -200,
    /// which is debited.
    /// </summary>
    public override void Execute() => ChangeProductCommand.AddProductAmount(coins.ProductId, amount - coins.Value);
}

public sealed class ClearConsumablesCommand : Command
{
    [Field] private string[] productPrefixes = ["cons", "token"];

    public override string Description => "Clear Consumables";

    public override void Execute()
    {
        // The matching amounts are copied into a list of their own before Debit starts to change
        // the wallet. Each is debited in full, which leaves none of it.
        if (WalletServiceProvider.Implementation is IChangeableWallet wallet) wallet.Debit([.. wallet.GetAllAmounts().Where(IsConsumable)]);
    }

    /// <summary>
    /// Products with nothing held are left out, and upper and lower case count: with the default
    /// prefixes, "token_a" matches and "Token_a" does not.
    /// </summary>
    private bool IsConsumable(ProductAmount held) =>
        held.Amount > 0 && productPrefixes.Any(prefix => held.Product.TextId.StartsWith(prefix, StringComparison.Ordinal));
}

public sealed class PerformTransactionCommand : Command
{
    [Field] private string transactionId = "";

    /// <summary>
    /// The overridden method returns void, so a caller cannot wait for the transaction; its result
    /// is seen only in the log.
    /// </summary>
    public override async void Execute()
    {
        if (EconomyWrapper.GetTransaction(transactionId) is not { } transaction)
        {
            Log.Error($"Transaction {transactionId} is not valid in ECL!");
            return;
        }
        TransactionResult result = await EclServiceProvider.Implementation.StartTransaction(transaction);
        Log.Info($"Transaction {transaction.TextId} {(result.Success ? "succeeded" : "failed")}");
    }
}
