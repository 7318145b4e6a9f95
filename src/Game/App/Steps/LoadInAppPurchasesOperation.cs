using System.Collections;
using Game.Economy;

namespace Game.App.Steps;

/// <summary>Makes known to the store what the game sells there.</summary>
public sealed class LoadInAppPurchasesOperation : LoadOperation
{
    protected override IEnumerator LoadInternalEnumerator()
    {
        yield return EconomyWrapper.RegisterInAppPurchases();
    }
}
