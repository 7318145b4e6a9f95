using System.Collections;
using Game.App;
using Game.Core;
using Game.Economy.Wallets;
using Game.Persistence;
using Game.States;
using Game.UI.Popups;
using Game.Users;
using Game.Variables;

namespace Game.StartUp;

/// <summary>Tells the player that saved progress was damaged or is gone, and, once in a run, that new progress cannot be written.</summary>
public sealed class TellOfSavingTroubleOperation : LoadOperation
{
    [Field] private Popup damagedPopup;
    [Field] private Popup unwritablePopup;
    [Field] private BoolVariable hasStartingWallet;
    [Field] private DateTimeVariable firstPlayedSession;

    protected override IEnumerator LoadInternalEnumerator()
    {
        if (PersistenceService.Implementation is not LocalPersistenceService saved) yield break;
        if (saved.HasLostProgress || IsPartMissing()) yield return Popup.OpenUntilClosed(damagedPopup);
        CoroutineSurrogate.StartCoroutine(TellOnMap(saved.WriteFailed));
    }

    /// <summary>Whoever has played before has both a wallet and progress.</summary>
    private bool IsPartMissing()
    {
        if (WalletServiceProvider.Implementation is not LocalWallet wallet) return false;
        bool hasPlayed = UserService.User != null || hasStartingWallet.Value || !wallet.IsNew;
        return hasPlayed && (wallet.IsNew || firstPlayedSession.Value == null);
    }

    private IEnumerator TellOnMap(Task writeFailed)
    {
        yield return writeFailed;
        while (!StateIdentifiers.MainMenuState.IsFocused) yield return null;
        Popup.Open(unwritablePopup);
    }
}
