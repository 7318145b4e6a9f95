/*
 * Gives access to the purchase service in use by passing reads and writes on to the shared generic
 * ServiceProvider.
 */
using Game.Core;

namespace Game.Purchases;

/// <summary>The current purchase service.</summary>
public static class InAppPurchasesServiceProvider
{
    public static IInAppPurchasesService Implementation
    {
        get => ServiceProvider<IInAppPurchasesService, DefaultInAppPurchasesService>.Implementation;
        set => ServiceProvider<IInAppPurchasesService, DefaultInAppPurchasesService>.Implementation = value;
    }
}
