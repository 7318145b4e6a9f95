/*
 * Presents rows of the configuration tables as products, bundles, costs and transactions. An entry
 * keeps its id, its name and in some cases its row, and looks up related lines by id whenever they
 * are asked for. A transaction leads to its bundle and to one of two kinds of cost, depending on
 * which table knows its cost id. Lists and nested entries are built anew on each access, so they
 * must be compared with Equals and not by reference.
 */
using Game.Configuration;
using Game.Configuration.Ecl;
using Game.Economy.Wallets;

namespace Game.Economy.Catalogue;

/// <summary>An entry over its row. It reads the tables each time, so it is never out of date.</summary>
public abstract class LocalConfigurationBaseEntity(int id, string textId) : IBaseEntity
{
    public int Id => id;
    public string TextId => textId;

    /// <summary>Entries of one kind are equal when their ids are, though they were read at different times.</summary>
    public bool Equals(IBaseEntity other) => other?.GetType() == GetType() && other.Id == Id;

    public override bool Equals(object other) => Equals(other as IBaseEntity);
    /// <summary>
    /// Entries of different kinds with the same id share a hash code, which is allowed; Equals then
    /// tells them apart by type.
    /// </summary>
    public override int GetHashCode() => Id;
    public override string ToString() => TextId;
}

public sealed class LocalConfigurationProduct(Product row) : LocalConfigurationBaseEntity(row.Id, row.Name), IProduct
{
    public string Type => row.Type;
    public string AnalyticsTag => row.AnalyticsTag;
}

public sealed class LocalConfigurationBundle(Bundle row) : LocalConfigurationBaseEntity(row.Id, row.Name), IBundle
{
    /// <summary>
    /// Each access searches the whole table and makes a new list, so keep the result when it is
    /// needed repeatedly.
    /// </summary>
    public IReadOnlyList<ProductAmount> ProductAmounts =>
        [.. from line in ConfigurationService.Get<BundleProducts>().Values
            where line.BundleId == Id
            select new ProductAmount(new LocalConfigurationProduct(line.Product), line.Amount)];

    /// <summary>
    /// Null, or a product of another class, equals no line and gives 0.
    /// </summary>
    public long GetAmount(IProduct product) => ProductAmounts.FirstOrDefault(line => line.Product.Equals(product))?.Amount ?? 0;
}

public sealed class LocalConfigurationProductCost(int id, string textId) : LocalConfigurationBaseEntity(id, textId), IProductCost
{
    /// <summary>
    /// No matching lines give an empty list, which means free. That is why a transaction checks
    /// IsPriceKnown before it creates this cost.
    /// </summary>
    public IReadOnlyList<ProductAmount> ProductAmounts =>
        [.. from line in ConfigurationService.Get<ProductCosts>().Values
            where line.CostId == Id
            select new ProductAmount(new LocalConfigurationProduct(line.Product), line.Amount)];
}

public sealed class LocalConfigurationInAppPurchaseCost(int id, string textId) : LocalConfigurationBaseEntity(id, textId), IInAppPurchaseCost
{
    public string InAppPurchaseId => Sold?.Name;

    /// <summary>
    /// An unknown word gives null, and the catalogue service does not register a product without a
    /// type.
    /// </summary>
    public InAppPurchaseType? Type => Sold?.InappType switch
    {
        "consumable" => InAppPurchaseType.Consumable,
        "non-consumable" => InAppPurchaseType.NonConsumable,
        "subscription" => InAppPurchaseType.Subscription,
        _ => null,
    };

    /// <summary>
    /// Null if the cost has no row or the row has no store product; the id, the type and the price
    /// are then null too.
    /// </summary>
    private Inapp Sold => ConfigurationService.Get<InappCosts>().GetValueOrDefault(Id)?.Inapp;

    public double? GetAmount() => GetAmountForCurrency("USD");

    /// <summary>
    /// Looks up the exact pair of tier and currency: tier 3 in dollars needs the key (3, "USD").
    /// There is no conversion from another currency.
    /// </summary>
    public double? GetAmountForCurrency(string currencyCode) =>
        Sold is { } sold ? ConfigurationService.Get<InappPriceTierLocales>().GetValueOrDefault(new(sold.InappPriceTierId, currencyCode))?.Amount : null;
}

public sealed class LocalConfigurationTransaction(Transaction row) : LocalConfigurationBaseEntity(row.Id, row.Name), ITransaction
{
    public IBundle Bundle => new LocalConfigurationBundle(row.Bundle);

    /// <summary>Null, which nobody can pay, if broken tables hide the price. It would seem to be free.</summary>
    public ICost Cost => ConfigurationService.Get<InappCosts>().ContainsKey(row.CostId) ? new LocalConfigurationInAppPurchaseCost(row.CostId, row.Cost?.Name)
        : IsPriceKnown ? new LocalConfigurationProductCost(row.CostId, row.Cost?.Name) : null;

    /// <summary>
    /// Either table being empty is taken as a failed load, not as a price of nothing. With both
    /// filled, cost 7 without any line is known and free, but cost 7 with a line whose product is
    /// missing is unknown. Building that product from a null row would throw.
    /// </summary>
    private bool IsPriceKnown =>
        ConfigurationService.Get<InappCosts>().Count > 0 && ConfigurationService.Get<ProductCosts>() is { Count: > 0 } lines
        && lines.Values.All(line => line.CostId != row.CostId || line.Product != null);

    public string AnalyticsTag => row.AnalyticsTag;
}
