/*
 * Answers questions about products and transactions with text for display, drawn from
 * EconomyWrapper, LivesService and the localization tables. A missing price, description or amount
 * becomes a bracketed placeholder such as [NoPrice], not null. Tags from the tables are turned
 * into text by the PromoManager's localization delegate, so the manager has to exist by then.
 */
using Game.Configuration;
using Game.Configuration.Tables;
using Game.Economy;
using Game.Economy.Lives;
using Game.Localization;
using Game.Promotions.Delegates;
using static Game.Promotions.Wiring.KRXPromoActionDelegate;

namespace Game.Promotions.Wiring;

/// <summary>Tells what the catalogue and the store know of a transaction. Any id may be asked for, also an empty one.</summary>
public sealed class KRXPromoProductDelegate : DefaultProductInfoDelegate
{
    public override string GetPrice(string transactionId) =>
        EconomyWrapper.GetPriceForTransaction(transactionId) is { Length: > 0 } price ? price : "[NoPrice]";

    public override string GetTransactionDescription(string transactionId) =>
        Localize(ConfigurationService.Get<TransactionsLocalization>()?.GetValueOrDefault(transactionId)?.LocalizationTag) ?? "[NoTransactionDescription]";

    public override string GetProductDescription(string productId) =>
        Localize(ConfigurationService.Get<ProductsLocalization>()?.GetValueOrDefault(productId)?.LocalizationTag) ?? "[NoProductDescription]";

    /// <summary>In uses, such as "1 500". Endless lives count as one, however long they last.</summary>
    public override string GetAmount(string productId, string transactionId)
    {
        int amount = productId == InfiniteLivesId ? 1 : (int)EconomyWrapper.GetTransactionProductAmount(productId, transactionId);
        if (amount == 0) return "[NoAmount]";
        int piecesPerUse = ConfigurationService.Get<ProductUsageMultiplier>()?.GetValueOrDefault(productId)?.UsageMultiplier ?? 1;
        // Integer division counts whole uses: 1500 pieces at 10 a use give 150, and 25 give 2. Max
        // keeps a multiplier of 0 in the table from dividing by zero.
        return (amount / Math.Max(1, piecesPerUse)).ToString("N0", Numbers.InThrees);
    }

    /// <summary>
    /// For endless lives the economy's amount is a length of time, so it is written here and kept
    /// out of GetAmount.
    /// </summary>
    public string GetDuration(string productId, string transactionId) =>
        productId == InfiniteLivesId
            ? LivesService.GetInfiniteLivesDurationText(EconomyWrapper.GetTransactionProductAmount(productId, transactionId))
            : "[NoDuration]";

    public override IReadOnlyList<string> GetTransactionProductIds(string transactionId) => EconomyWrapper.GetTransactionProductIds(transactionId);

    /// <summary>
    /// A null tag stays null, so that the caller's ?? reaches its placeholder.
    /// </summary>
    private static string Localize(string tag) => tag == null ? null : PromoManager.Instance.LocalizationDelegate.GetLocalizedString(tag);
}
