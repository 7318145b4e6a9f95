using Game.Economy.Catalogue;
using Game.Economy.Events;
using Game.Economy.Wallets;
using Game.Players;
using Game.Variables;

namespace Game.Economy;

/// <summary>Gives each player something to begin with, once; and again if the wallet is lost.</summary>
public sealed class StartingWalletAwarder : DataAsset
{
    [Field] private PlayerData playerData;
    [Field] private BoolVariable hasStartingWallet;

    /// <summary>The note may be lost with the progress, but the first cue stays in the wallet.</summary>
    private bool HasBegun => hasStartingWallet.Value || EconomyWrapper.GetProductsOfType("cue").Any(EconomyWrapper.HasProduct);

    /// <summary>If it fails, the next start tries again.</summary>
    public async Task AwardStartingWallet()
    {
        if (WalletServiceProvider.Implementation is not LocalWallet wallet || !wallet.IsNew && HasBegun) return;
        TransactionResult result = await EconomyWrapper.PerformTransaction("StartingTransaction");
        if (!result.Success) return;
        hasStartingWallet.Value = true;
        playerData.Save();
        EconomyEvents.ReportObtained(EconomyWrapper.GetProductAmountChanges(result.Transaction), TransactionsContextKeys.STARTING_WALLET);
    }
}
