/*
 * Keys each price by tier and currency code together, so one tier has a row for each of its
 * currencies.
 */
namespace Game.Configuration.Ecl;

/// <summary>The price of each step in each currency.</summary>
[TableSchema("ecl.inapp_price_tier_locales", typeof(InappPriceTierLocale))]
public sealed class InappPriceTierLocales : Table<InappPriceTierLocales.Key, InappPriceTierLocale>
{
    /// <summary>
    /// Records compare by value: two keys (3, "EUR") are equal, but (3, "eur") is another key,
    /// since string equality minds the case.
    /// </summary>
    public sealed record Key(int InappPriceTierId, string CurrencyCode);

    public override object ParsePrimaryKey(IReadOnlyDictionary<string, object> keyColumns) =>
        new Key((int)keyColumns["inapp_price_tier_id"], (string)keyColumns["currency_code"]);
}

public sealed class InappPriceTierLocale
{
    [PrimaryKey, Column("inapp_price_tier_id"), ForeignKey(typeof(InappPriceTiers))] public int InappPriceTierId { get; private set; }
    [PrimaryKey, Column("currency_code")] public string CurrencyCode { get; private set; }
    public float Amount { get; private set; }
}
