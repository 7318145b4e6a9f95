using Game.Core;
using Game.Economy.Wallets;

namespace Game.Economy.Events;

/// <summary>The one call for whoever puts something into the wallet.</summary>
public sealed class EconomyEvents : SingletonAsset<EconomyEvents>
{
    [Field] private VirtualCurrencyObtainedImplementation virtualCurrencyObtained;
    [Field] private ProductsObtainedImplementation productsObtained;

    /// <summary>Reports the gains among these changes: coins first, then all else.</summary>
    public static void ReportObtained(IReadOnlyCollection<ProductAmountChange> changes, TransactionContext context)
    {
        if (Instance is not { } events) return;
        events.virtualCurrencyObtained.TryQueueEvent(changes, context?.Name);
        events.productsObtained.TryQueueEvent(changes, context?.Name);
    }
}
