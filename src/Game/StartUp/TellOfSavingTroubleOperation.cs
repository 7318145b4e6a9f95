using System.Collections;
using Game.App;
using Game.Core;
using Game.Economy.Wallets;
using Game.Persistence;
using Game.Players;
using Game.States;
using Game.UI.Popups;
using Game.Users;

namespace Game.StartUp;

/// <summary>Tells the player that saved progress was damaged or is gone, and, once in a run, that new progress cannot be written.</summary>
public sealed class TellOfSavingTroubleOperation : LoadOperation
{
    [Field] private Popup damagedPopup;
    [Field] private Popup unwritablePopup;
    [Field] private PlayerData playerData;

    protected override IEnumerator LoadInternalEnumerator()
    {
        if (PersistenceService.Implementation is not LocalPersistenceService saved) yield break;
        if (saved.HasLostProgress || IsPartMissing()) yield return Popup.OpenUntilClosed(damagedPopup);
        CoroutineSurrogate.StartCoroutine(TellOnMap(saved));
    }

    /// <summary>Whoever has an account got files for both wallet and progress with it.</summary>
    private bool IsPartMissing() =>
        UserService.User != null && (IsMissing(playerData) || WalletServiceProvider.Implementation is LocalWallet wallet && IsMissing(wallet));

    private static bool IsMissing(IVaultraable part) =>
        PersistenceService.Implementation.GetDomainKeys(part.StorageDomain, PersistenceScope.User, null).Count == 0;

    private IEnumerator TellOnMap(LocalPersistenceService saved)
    {
        while (!saved.IsFailing || !StateIdentifiers.MainMenuState.IsFocused) yield return null;
        Popup.Open(unwritablePopup);
    }
}
