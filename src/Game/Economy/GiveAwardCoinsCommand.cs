/*
 * Pays out the pending coin award through the wallet, adds it to the match total, then clears the
 * pending state.
 */
using Game.Variables;
using Game.Variables.Commands;

namespace Game.Economy;

/// <summary>Gives the coins that were won, once.</summary>
public sealed class GiveAwardCoinsCommand : Command
{
    [Field] private TransactionContext coinsBonusTransactionContext;
    [Field] private CoinsWalletProductVariable coins;
    [Field] private BoolVariable awardPocketRewardsCoinsBoolVariable;
    [Field] private IntVariable coinsAwardAmount;
    /// <summary>All coins won in this match.</summary>
    [Field] private EncryptedIntVariable bonusCoins;

    public override void Execute()
    {
        coins.ChangeWithShot(() => coins.Credit(coinsAwardAmount.Value, coinsBonusTransactionContext));
        bonusCoins.Value += coinsAwardAmount.Value;
        awardPocketRewardsCoinsBoolVariable.Value = false;
        // Cleared last, because the total above reads it: an award of 50 raises bonusCoins by 50,
        // and a second run adds 0.
        coinsAwardAmount.Value = 0;
    }
}
