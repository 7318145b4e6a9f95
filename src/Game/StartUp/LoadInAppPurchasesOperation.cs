using System.Collections;
using Game.App;
using Game.Economy;

namespace Game.StartUp;

/// <summary>Makes known to the store what the game sells there.</summary>
public sealed class LoadInAppPurchasesOperation : LoadOperation
{
    /// <summary>A store that takes longer answers while the player is on the map.</summary>
    private static readonly TimeSpan patience = TimeSpan.FromSeconds(0.1);

    protected override IEnumerator LoadInternalEnumerator()
    {
        yield return Task.WhenAny(EconomyWrapper.RegisterInAppPurchases(), Task.Delay(patience));
    }
}
