/*
 * Credits one wallet product under the daily bonus context, in the amount its multiplier table
 * sets.
 */
using Game.Configuration;
using Game.Configuration.Tables;
using Game.Economy;
using Game.Variables.Commands;

namespace Game.Progression.DailyBonus;

/// <summary>Gives one use of a product as a daily bonus.</summary>
public sealed class GiveDailyBonusConsumableCommand : Command
{
    [Field] private WalletProductVariable productVariable;
    [Field] private TransactionContext dailyBonusContext;

    public string ProductId => productVariable.ProductId;

    /// <summary>
    /// The amount falls back to 1 when the table or the product's row is missing.
    /// </summary>
    public override void Execute() =>
        productVariable.Credit(ConfigurationService.Get<ProductUsageMultiplier>()?.GetValueOrDefault(ProductId)?.UsageMultiplier ?? 1, dailyBonusContext);
}
