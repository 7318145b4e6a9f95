using Game.Economy.Catalogue;
using Game.Economy.Events;
using Game.Players;
using Game.Variables;

namespace Game.Economy;

/// <summary>Gives every player something to begin with, once.</summary>
public sealed class StartingWalletAwarder : DataAsset
{
    [Field] private PlayerData playerData;
    [Field] private BoolVariable hasStartingWallet;

    /// <summary>If it fails, the next start tries again.</summary>
    public async Task AwardStartingWallet()
    {
        if (hasStartingWallet.Value) return;
        TransactionResult result = await EconomyWrapper.PerformTransaction("StartingTransaction");
        if (!result.Success) return;
        hasStartingWallet.Value = true;
        playerData.Save();
        EconomyEvents.ReportObtained(EconomyWrapper.GetProductAmountChanges(result.Transaction), TransactionsContextKeys.STARTING_WALLET);
    }
}
