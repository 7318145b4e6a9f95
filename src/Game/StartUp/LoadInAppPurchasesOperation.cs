using System.Collections;
using Game.App;
using Game.Economy;
using Game.Economy.Catalogue;
using Game.Purchases;

namespace Game.StartUp;

/// <summary>Makes known to the store what the game sells there.</summary>
public sealed class LoadInAppPurchasesOperation : LoadOperation
{
    /// <summary>A store that takes longer answers while the player is on the map.</summary>
    private static readonly TimeSpan patience = TimeSpan.FromSeconds(0.1);

    protected override IEnumerator LoadInternalEnumerator()
    {
        if (InAppPurchasesServiceProvider.Implementation is DefaultInAppPurchasesService store) store.CanProcessPurchasesCallback = CanGive;
        yield return Task.WhenAny(EconomyWrapper.RegisterInAppPurchases(), Task.Delay(patience));
    }

    private static bool CanGive(Transaction purchase) => EclServiceProvider.Implementation is LocalBaseEclService catalogue && catalogue.CanGive(purchase);
}
