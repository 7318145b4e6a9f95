using System.Globalization;
using Game.Configuration;
using Game.Configuration.Tables;
using Game.Economy.Catalogue;

namespace Services.Store;

/// <summary>Something that the test store sells. Its list is that of the catalogue.</summary>
/// <param name="NameKey">The key of its name in the game's texts.</param>
public sealed record StoreProduct(string Id, string NameKey, bool IsConsumable, double Price, string Currency)
{
    public string PriceText => Currency switch
    {
        "USD" => $"${Amount("0.00")}",
        "EUR" => $"€{Amount("0.00")}",
        "GBP" => $"£{Amount("0.00")}",
        "JPY" => $"¥{Amount("0")}",
        _ => $"{Amount("0.00")} {Currency}",
    };

    /// <summary>The product, or null if it is not sold in this currency.</summary>
    public static StoreProduct Find(string id, string currency) => (
        from transaction in EclServiceProvider.Implementation.Transactions
        let cost = transaction.Cost as LocalConfigurationInAppPurchaseCost
        where cost?.InAppPurchaseId == id
        let price = cost.GetAmountForCurrency(currency)
        where price != null
        let nameKey = ConfigurationService.Get<TransactionsLocalization>().GetValueOrDefault(transaction.TextId)?.LocalizationTag
        select new StoreProduct(id, nameKey ?? id, cost.Type == InAppPurchaseType.Consumable, Math.Round(price.Value, 2), currency)).FirstOrDefault();

    private string Amount(string format) => Price.ToString(format, CultureInfo.InvariantCulture);
}
