/*
 * Opens every helper when a match starts and reprices it whenever its usage variable changes. Two
 * further handlers watch the shot and the turn preparation, and on a change of either they allow
 * helpers only if a turn is prepared and no shot is ongoing. Setup adds these subscriptions and
 * OnMatchEnd removes them.
 */
using Game.Economy;
using Game.Economy.Consumables;

namespace Game.Matches.Rules.Progress;

/// <summary>Keeps the prices of undo, new position, aim boost and extra shots, and closes them while balls move.</summary>
public sealed class ConsumablesRuleDefault : ConsumablesRule
{
    [Field] private Consumable[] consumables = [];

    public override void Setup()
    {
        // Unsubscribes first, so that a second Setup doesn't add handlers twice; removing one that
        // was never added does nothing.
        OnMatchEnd();
        foreach (Consumable consumable in consumables) consumable.Open();
        Shared.OngoingShot.OnValueChanged += OnShotChanged;
        Shared.TurnPrepared.OnValueChanged += OnTurnPrepared;
        // At the start only the shot decides; TurnPrepared counts from the first change on.
        Shared.CanUseConsumables.Value = !Shared.OngoingShot.Value;
    }

    public override void OnMatchEnd()
    {
        foreach (Consumable consumable in consumables) consumable.Close();
        Shared.OngoingShot.OnValueChanged -= OnShotChanged;
        Shared.TurnPrepared.OnValueChanged -= OnTurnPrepared;
    }

    private static void OnShotChanged(bool isOngoing) => Shared.CanUseConsumables.Value = !isOngoing && Shared.TurnPrepared.Value;
    private static void OnTurnPrepared(bool isPrepared) => Shared.CanUseConsumables.Value = isPrepared && !Shared.OngoingShot.Value;

    /// <summary>A helper and the transactions that sell it, one for each use; the last stays.</summary>
    [Fields]
    private sealed class Consumable
    {
        [Field] private ConsumableRuleVariableDefinition definition;
        [Field] private string[] transactions = [];

        public void Open()
        {
            definition.UsageVariable.Value = 0;
            definition.UsageVariable.OnValueChanged += UpdatePrice;
            // Called directly, because the reset above came before the subscription and so set no
            // price.
            UpdatePrice(0);
        }

        public void Close() => definition.UsageVariable.OnValueChanged -= UpdatePrice;

        private void UpdatePrice(int uses)
        {
            if (transactions.Length == 0) return;
            bool isOwned = definition.WalletVariable.Value > 0;
            // With three transactions, 0, 1, 2 and 5 uses pick index 0, 1, 2 and 2. A helper the
            // player owns takes the first, at price 0.
            string transaction = transactions[isOwned ? 0 : Math.Clamp(uses, 0, transactions.Length - 1)];
            if (definition.TransactionVariable != null) definition.TransactionVariable.Value = transaction;
            definition.PriceVariable.Value = isOwned ? 0 : Math.Max(0, EconomyWrapper.CoinPrice(transaction));
        }
    }
}
