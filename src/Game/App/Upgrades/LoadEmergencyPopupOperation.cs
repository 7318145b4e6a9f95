/*
 * Settles the upgrade config for this build, then holds the loading back for as long as it says
 * Emergency. The config stored on the device is put in place first, and a successful answer from
 * the server replaces it and is stored for the next start. The result stays in appUpgradeConfig,
 * where LoadUpgradePopupOperation reads it.
 */
using System.Collections;
using System.Globalization;
using System.Text.Json;
using Game.Configuration;
using Game.Core.Network;
using Game.Persistence;
using Game.UI.Popups;
using Game.Variables;

namespace Game.App.Upgrades;

/// <summary>Asks the content server, if there is one, what becomes of this version. Without an answer in time, the last one holds.</summary>
public sealed class LoadEmergencyPopupOperation : LoadOperation
{
    private const string StoredConfig = "StoredAppUpgrade_", Domain = "app", FileName = "app_upgrade_config.json";

    private static readonly TimeSpan patience = TimeSpan.FromSeconds(6);

    [Field] private Popup emergencyPopup;
    [Field] private AppUpgradeConfigVariable appUpgradeConfig;
    [Field] private EnvironmentVariable currentEnvironment;
    [Field] private IntVariable playerBuildNumber;

    /// <summary>
    /// Build 120 gives "StoredAppUpgrade_120", so an answer meant for one build isn't applied to
    /// another.
    /// </summary>
    private string VersionKey => StoredConfig + playerBuildNumber.Value.ToString(CultureInfo.InvariantCulture);

    protected override IEnumerator LoadInternalEnumerator()
    {
        Task<AppUpgrade.Config> stored = Task.Run(ReadStored);
        yield return stored;
        appUpgradeConfig.Value = stored.Result;
        if (currentEnvironment.Settings.KVAddressablesRemoteLoadUrl != "") yield return LoadForceUpgrade();
        // The step isn't ready while this turns, so whatever waits for it stands still until the
        // shared config changes.
        while (appUpgradeConfig.Value.UpgradeType == AppUpgrade.Type.Emergency)
        {
            if (!Popup.IsOpen(emergencyPopup)) Popup.Open(emergencyPopup); // a new screen closes all others
            yield return null;
        }
    }

    private IEnumerator LoadForceUpgrade()
    {
        string address =
            $"{currentEnvironment.Settings.KVAddressablesRemoteLoadUrl.TrimEnd('/')}/{AppUpgrade.GetPlatformSuffix()}/{playerBuildNumber.Value}/{FileName}";
        Task<AppUpgrade.RequestOperation> request = Task.Run(() => AppUpgrade.RequestUpdateTypeForThisAppVersionAsync(address, patience));
        yield return request;
        // On failure the value read from the device stays in force and nothing is stored.
        if (!request.Result.Success) yield break;
        appUpgradeConfig.Value = request.Result.AppUpgradeConfig;
        PersistenceService.Set(VersionKey, JsonSerializer.Serialize(appUpgradeConfig.Value), Domain, PersistenceScope.Device);
    }

    private AppUpgrade.Config ReadStored()
    {
        string stored = PersistenceService.Get(VersionKey, Domain, PersistenceScope.Device, defaultValue: "");
        try
        {
            return stored == "" ? new() : JsonSerializer.Deserialize<AppUpgrade.Config>(stored) ?? new();
        }
        catch (JsonException)
        {
            // Stored text that is no valid JSON counts as no stored answer, so the default config
            // applies.
            return new();
        }
    }
}
