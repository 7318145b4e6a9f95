/*
 * Sets up the configuration service, preloads the tables, installs the wallet and only then raises
 * configurationInitialized. A fault in the set-up shows the popup and then throws, leaving the
 * flag untouched; a table or wallet that fails does not keep the flag from being raised.
 */
using System.Collections;
using Game.Accounts.Backend;
using Game.App;
using Game.Configuration;
using Game.Configuration.ABTests;
using Game.Economy;
using Game.Economy.Catalogue;
using Game.Economy.Wallets;
using Game.UI.Popups;
using Game.Users;
using Game.Variables;

namespace Game.StartUp;

/// <summary>Loads all configuration tables, and with them the catalogue and the player's wallet.</summary>
public sealed class InitializeConfigurationOperation : LoadOperation
{
    [Field] private BoolVariable configurationInitialized;
    [Field] private EnvironmentVariable environment;
    [Field] private Popup errorPopup;
    [Field] private WalletChangeNotifier walletChangeNotifier;

    private JsonConfigurationLoader loader;

    protected override IEnumerator LoadInternalEnumerator()
    {
        // The fault comes back as a value because an iterator cannot yield inside a catch block,
        // and the popup has to be shown before the throw.
        Exception fault = SetUp();
        if (fault != null)
        {
            yield return Popup.OpenUntilClosed(errorPopup);
            throw new InvalidOperationException($"Failed to Initialize Configuration properly error: {fault}", fault);
        }
        Task loading = ConfigurationService.PreloadAllAsync();
        yield return loading;
        // Reading the property marks the task's exception as observed.
        _ = loading.Exception; // it has told of each table that failed; the game plays on without
        if (!Guard.Try(InstallWallet)) yield return Popup.OpenUntilClosed(errorPopup);
        configurationInitialized.Value = true;
    }

    private void InstallWallet()
    {
        // A changeable wallet that is already installed is kept. Otherwise both providers are
        // replaced together with local ones.
        if (WalletServiceProvider.Implementation is not IChangeableWallet)
        {
            EclServiceProvider.Implementation = new LocalConfigurationEclService();
            WalletServiceProvider.Implementation = new LocalWallet();
        }
        walletChangeNotifier.RegisterWallet(WalletServiceProvider.Implementation);
        if (WalletServiceProvider.Implementation is IVaultraable saved) VaultraService.RegisterVaultraable(saved);
    }

    private Exception SetUp()
    {
        try
        {
            // A repeated set-up keeps the first loader, and with it the environment read then.
            loader ??= new(new AddressablesConfigurationReader(environment.Value));
            ConfigurationService.Setup(loader);
            ConfigurationService.ClearEntireCache();
            ABTestService.RegisterConfigurationABTestPlugin();
            return null;
        }
        catch (Exception fault)
        {
            return fault;
        }
    }
}
