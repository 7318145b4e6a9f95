using Game.Core;
using Game.Economy.Catalogue;

namespace Game.Economy.Wallets;

/// <summary>The player's wallet.</summary>
public static class WalletServiceProvider
{
    public static IWallet Implementation
    {
        get => ServiceProvider<IWallet, WalletDefaultImpl>.Implementation;
        set => ServiceProvider<IWallet, WalletDefaultImpl>.Implementation = value;
    }
}

/// <summary>An empty wallet that cannot be filled, for the time before the player's own is there.</summary>
public sealed class WalletDefaultImpl : DataAsset, IWallet
{
    public event Action<IWallet, IReadOnlyCollection<ProductAmountChange>> OnChanged;

    public long GetAmount(IProduct product) => 0;
    public IReadOnlyCollection<ProductAmount> GetAllAmounts() => [];

    /// <summary>Hands those who subscribed early to the wallet that comes after.</summary>
    internal Action<IWallet, IReadOnlyCollection<ProductAmountChange>> TakeSubscribers()
    {
        Action<IWallet, IReadOnlyCollection<ProductAmountChange>> subscribers = OnChanged;
        OnChanged = null;
        return subscribers;
    }
}
