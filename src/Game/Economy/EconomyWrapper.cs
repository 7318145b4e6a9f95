using System.Globalization;
using Game.Core;
using Game.Economy.Catalogue;
using Game.Economy.Events;
using Game.Economy.Wallets;
using Game.Purchases;

namespace Game.Economy;

/// <summary>What screens, rewards and rules ask of the catalogue and the wallet. Products, bundles and transactions are named by text id.</summary>
public static class EconomyWrapper
{
    private const string CoinId = "coin";

    private static readonly PerRun<bool> areProductsRegistered = new();

    private static IEclService Catalogue => EclServiceProvider.Implementation;
    private static IWallet Wallet => WalletServiceProvider.Implementation;

    public static IProduct CoinProduct() => GetProduct(CoinId);
    public static IProduct GetProduct(string productId) => Catalogue.GetProduct(productId);
    public static IBundle GetBundle(string bundleId) => Catalogue.GetBundle(bundleId);
    public static ITransaction GetTransaction(string transactionId) => Catalogue.GetTransaction(transactionId);

    /// <summary>The transactions that exist among these, in the order given.</summary>
    public static IReadOnlyList<ITransaction> GetTransactions(IEnumerable<string> transactionIds) =>
        [.. transactionIds.Select(GetTransaction).Where(static found => found != null)];

    public static IReadOnlyList<IProduct> GetProductsOfType(string type) => [.. Catalogue.Products.Where(product => product.Type == type)];

    public static long GetProductAmountInWallet(string productId) => GetProductAmountInWallet(GetProduct(productId));
    public static long GetProductAmountInWallet(IProduct product) => Wallet.GetAmount(product);
    public static bool HasProduct(string productId) => HasProduct(GetProduct(productId));
    public static bool HasProduct(IProduct product) => GetProductAmountInWallet(product) > 0;

    /// <summary>How much of a product a transaction gives.</summary>
    public static long GetTransactionProductAmount(string productId, string transactionId) =>
        GetTransactionProductAmount(GetProduct(productId), GetTransaction(transactionId));

    /// <inheritdoc cref="GetTransactionProductAmount(string, string)"/>
    public static long GetTransactionProductAmount(IProduct product, ITransaction transaction) =>
        transaction == null || product == null ? 0 : transaction.Bundle.GetAmount(product);

    /// <summary>The products that a transaction gives, in the order of its bundle.</summary>
    public static IReadOnlyList<string> GetTransactionProductIds(string transactionId) =>
        [.. GetTransaction(transactionId)?.Bundle.ProductAmounts.Select(static line => line.Product.TextId) ?? []];

    /// <summary>What a transaction has just changed, told from what is in the wallet now.</summary>
    public static IReadOnlyList<ProductAmountChange> GetProductAmountChanges(ITransaction transaction) =>
        [.. from line in transaction.Bundle.ProductAmounts
            let now = GetProductAmountInWallet(line.Product)
            select new ProductAmountChange(line.Product, now - line.Amount, now)];

    /// <inheritdoc cref="CoinPrice(ITransaction)"/>
    public static long CoinPrice(string transactionId) => CoinPrice(GetTransaction(transactionId));

    /// <summary>The coins that a transaction costs, or -1 if it costs none or does not exist.</summary>
    public static long CoinPrice(ITransaction transaction)
    {
        if (transaction?.Cost is not IProductCost cost) return -1;
        long price = cost.ProductAmounts.Where(static line => line.Product.TextId == CoinId).Sum(static line => line.Amount);
        return price == 0 ? -1 : price;
    }

    /// <inheritdoc cref="GetPriceForTransaction(ITransaction)"/>
    public static string GetPriceForTransaction(string transactionId) => GetPriceForTransaction(GetTransaction(transactionId));

    /// <summary>What a transaction costs in real money, as the store writes it, or else such as "4.99$"; empty if it costs none.</summary>
    public static string GetPriceForTransaction(ITransaction transaction)
    {
        if (transaction?.Cost is not IInAppPurchaseCost cost) return "";
        IInAppPurchasesService store = InAppPurchasesServiceProvider.Implementation;
        if (store.IsProductRegistered(cost.InAppPurchaseId)) return store.PriceStringForProduct(cost.InAppPurchaseId);
        if (cost.GetAmount() is not { } price) return "";
        return (MathF.Round((float)price * 100) / 100).ToString("G7", CultureInfo.CurrentCulture) + "$";
    }

    /// <summary>Gives a bundle for nothing, and reports on what occasion.</summary>
    public static bool AwardBundle(string bundleId, TransactionContext context) => AwardBundle(GetBundle(bundleId), context);

    /// <inheritdoc cref="AwardBundle(string, TransactionContext)"/>
    public static bool AwardBundle(IBundle bundle, TransactionContext context) =>
        bundle != null && Award(Wallet as IChangeableWallet, bundle.ProductAmounts, context);

    internal static bool Award(IChangeableWallet wallet, IEnumerable<ProductAmount> amounts, TransactionContext context)
    {
        if (wallet == null || !wallet.DebitAndCredit([], amounts, out IReadOnlyCollection<ProductAmountChange> changes)) return false;
        EconomyEvents.ReportObtained(changes, context);
        return true;
    }

    /// <summary>Pays for a transaction and gives what it sells.</summary>
    public static Task<TransactionResult> PerformTransaction(string transactionId) => PerformTransactionsUntilSuccess([transactionId]);

    /// <summary>Tries transactions one after the other until one succeeds. Otherwise the result is that of the last.</summary>
    public static async Task<TransactionResult> PerformTransactionsUntilSuccess(IEnumerable<string> transactionIds)
    {
        if (DevelopmentSettings.NeverEnoughCoins) return default;
        TransactionResult result = default;
        try
        {
            foreach (ITransaction transaction in GetTransactions(transactionIds))
            {
                result = await (transaction.Cost is IInAppPurchaseCost ? Checkout.Pay(transaction) : Catalogue.StartTransaction(transaction));
                if (result.Success) break;
            }
            return result;
        }
        catch (Exception fault)
        {
            Log.Exception(fault);
            return default;
        }
    }

    /// <summary>Whether the store knows what the game sells there.</summary>
    public static bool AreProductsRegistered => areProductsRegistered.Value;

    /// <summary>Makes known to the store whatever costs real money.</summary>
    public static async Task<RegisterOperationResult> RegisterInAppPurchases()
    {
        areProductsRegistered.Value = false;
        IInAppPurchaseCost[] costs = [.. Catalogue.Transactions.Select(static transaction => transaction.Cost).OfType<IInAppPurchaseCost>()];
        RegisterOperationResult result = await InAppPurchasesServiceProvider.Implementation.RegisterProducts(
            IdsOf(InAppPurchaseType.Consumable), IdsOf(InAppPurchaseType.NonConsumable), IdsOf(InAppPurchaseType.Subscription));
        areProductsRegistered.Value = result.Success;
        return result;

        string[] IdsOf(InAppPurchaseType type) => [.. costs.Where(cost => cost.Type == type).Select(static cost => cost.InAppPurchaseId)];
    }
}
