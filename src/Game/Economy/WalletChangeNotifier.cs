using Game.Economy.Wallets;

namespace Game.Economy;

/// <summary>Tells each product's variable when the wallet has changed.</summary>
public sealed class WalletChangeNotifier : DataAsset
{
    private readonly Dictionary<string, WalletProductVariable> productVariables = [];
    private IWallet wallet;

    /// <summary>From now on all variables show this wallet.</summary>
    public void RegisterWallet(IWallet newWallet)
    {
        if (wallet != null) wallet.OnChanged -= OnWalletChanged;
        wallet = newWallet;
        wallet.OnChanged += OnWalletChanged;
        foreach (WalletProductVariable variable in productVariables.Values) variable.RegisterWallet(wallet);
    }

    /// <summary>For when the wallet's content was replaced, which is no gain or loss to anybody who follows its changes.</summary>
    public void RefreshVariables()
    {
        foreach (WalletProductVariable variable in productVariables.Values) variable.ResetVariable();
    }

    /// <summary>A product has one variable; a later one takes the earlier one's place.</summary>
    public void RegisterProductVariable(WalletProductVariable variable)
    {
        productVariables[variable.ProductId] = variable;
        variable.RegisterWallet(wallet);
    }

    public void UnregisterProductVariable(WalletProductVariable variable)
    {
        if (productVariables.GetValueOrDefault(variable.ProductId) == variable) productVariables.Remove(variable.ProductId);
    }

    private void OnWalletChanged(IWallet changed, IReadOnlyCollection<ProductAmountChange> changes)
    {
        foreach (ProductAmountChange change in changes)
            if (productVariables.TryGetValue(change.Product.TextId, out WalletProductVariable variable)) variable.OnProductChange(change);
    }
}
