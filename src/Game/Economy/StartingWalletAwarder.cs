using Game.Economy.Catalogue;
using Game.Economy.Events;
using Game.Economy.Wallets;
using Game.Players;
using Game.Variables;

namespace Game.Economy;

/// <summary>Gives a wallet that was never stored something to begin with.</summary>
public sealed class StartingWalletAwarder : DataAsset
{
    [Field] private PlayerData playerData;
    [Field] private BoolVariable hasStartingWallet;

    /// <summary>If it fails, the next start tries again.</summary>
    public async Task AwardStartingWallet()
    {
        if (WalletServiceProvider.Implementation is not LocalWallet { IsNew: true }) return;
        TransactionResult result = await EconomyWrapper.PerformTransaction("StartingTransaction");
        if (!result.Success) return;
        hasStartingWallet.Value = true;
        playerData.Save();
        EconomyEvents.ReportObtained(EconomyWrapper.GetProductAmountChanges(result.Transaction), TransactionsContextKeys.STARTING_WALLET);
    }
}
