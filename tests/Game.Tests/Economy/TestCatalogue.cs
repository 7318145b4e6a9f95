/*
 * Supplies the economy tests with a small set of tables held in memory and puts a configuration, a
 * catalogue service and a local wallet in place of the current ones. Install does this in one
 * call, and from then on EconomyWrapper answers from these tables and this wallet. The
 * implementations are global, so each call replaces those of the call before. Amount looks
 * products up by name and therefore belongs after Install.
 */
using Game.Configuration;
using Game.Economy;
using Game.Economy.Catalogue;
using Game.Economy.Wallets;
using Game.Tests.Configuration;

namespace Game.Tests.Economy;

/// <summary>A small catalogue, and a wallet on this device.</summary>
internal static class TestCatalogue
{
    /// <summary>
    /// Built anew on each read, so tables added by one test do not reach another. Rows are joined
    /// by id: shop_purse has cost 3, which leads to the in-app product store.purse, and bundle 3,
    /// which holds 250 coins and cue:classic.
    /// </summary>
    private static ConfigurationFiles Files => new()
    {
        ["table_ecl.products.json"] = """
            [
              { "id": 1, "name": "coin", "type": "currency" }, { "id": 2, "name": "cons:Undo", "type": "consumable" },
              { "id": 3, "name": "cue:classic", "type": "cue" }, { "id": 4, "name": "cue:modern", "type": "cue" }
            ]
            """,
        ["table_ecl.bundles.json"] = """[ { "id": 1, "name": "nothing" }, { "id": 2, "name": "undos" }, { "id": 3, "name": "purse" } ]""",
        ["table_ecl.bundle_products.json"] = """
            [ { "bundle_id": 2, "product_id": 2, "amount": 3 }, { "bundle_id": 3, "product_id": 1, "amount": 250 },
              { "bundle_id": 3, "product_id": 3, "amount": 1 } ]
            """,
        ["table_ecl.costs.json"] =
            """[ { "id": 1, "name": "free" }, { "id": 2, "name": "coins" }, { "id": 3, "name": "money" }, { "id": 4, "name": "cue" } ]""",
        ["table_ecl.product_costs.json"] = """
            [ { "cost_id": 2, "product_id": 1, "amount": 30 }, { "cost_id": 3, "product_id": 1, "amount": 1 }, { "cost_id": 4, "product_id": 3, "amount": 1 } ]
            """,
        ["table_ecl.inapp_costs.json"] = """[ { "cost_id": 3, "inapp_id": 1 } ]""",
        ["table_ecl.inapps.json"] = """[ { "id": 1, "name": "store.purse", "inapp_type": "subscription", "inapp_price_tier_id": 5 } ]""",
        ["table_ecl.inapp_price_tiers.json"] = """[ { "id": 5 } ]""",
        ["table_ecl.inapp_price_tier_locales.json"] = """
            [ { "inapp_price_tier_id": 5, "currency_code": "EUR", "amount": 5.49 }, { "inapp_price_tier_id": 5, "currency_code": "USD", "amount": 4.99 } ]
            """,
        ["table_ecl.transactions.json"] = """
            [
              { "id": 1, "name": "gift", "cost_id": 1, "bundle_id": 3 }, { "id": 2, "name": "buy_undos", "cost_id": 2, "bundle_id": 2 },
              { "id": 3, "name": "shop_purse", "cost_id": 3, "bundle_id": 3 }, { "id": 4, "name": "sell_cue", "cost_id": 4, "bundle_id": 3 }
            ]
            """,
    };

    /// <summary>Installs both; the wallet holds what this device has stored.</summary>
    /// <param name="tables">Names and texts of further tables.</param>
    public static IChangeableWallet Install(params (string Name, string Text)[] tables)
    {
        // Kept in a local, because reading the property again would give a fresh set without the
        // added tables.
        ConfigurationFiles files = Files;
        // A name that is already there replaces that table. The name productUsageMultiplier, for
        // example, becomes table_productUsageMultiplier.json.
        foreach ((string name, string text) in tables) files[$"table_{name}.json"] = text;
        ConfigurationService.Setup(new JsonConfigurationLoader(files));
        EclServiceProvider.Implementation = new LocalConfigurationEclService();
        LocalWallet wallet = new();
        // Makes this the wallet that EconomyWrapper reads, so tests can check amounts without
        // holding on to it.
        wallet.SetSelfAsImplementation();
        return wallet;
    }

    /// <summary>
    /// The amount is passed on as it is, so tests can also build zero and negative ones.
    /// </summary>
    public static ProductAmount Amount(string product, long amount) => new(EconomyWrapper.GetProduct(product), amount);
}
