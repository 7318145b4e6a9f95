using System.Collections;
using Game.App;
using Game.Economy;

namespace Game.StartUp;

/// <summary>Makes known to the store what the game sells there.</summary>
public sealed class LoadInAppPurchasesOperation : LoadOperation
{
    protected override IEnumerator LoadInternalEnumerator()
    {
        yield return EconomyWrapper.RegisterInAppPurchases();
    }
}
