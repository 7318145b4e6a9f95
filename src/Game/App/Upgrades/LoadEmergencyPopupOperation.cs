using System.Collections;
using System.Globalization;
using System.Text.Json;
using Game.Configuration;
using Game.Core;
using Game.Core.Network;
using Game.Persistence;
using Game.UI.Popups;
using Game.Variables;

namespace Game.App.Upgrades;

/// <summary>
/// Asks the content server what becomes of this version. The game goes on meanwhile: only when the last answer was that
/// the version must go does it wait for the new one.
/// </summary>
public sealed class LoadEmergencyPopupOperation : LoadOperation
{
    private const string StoredConfig = "StoredAppUpgrade_", Domain = "app", FileName = "app_upgrade_config.json";

    private static readonly TimeSpan patience = TimeSpan.FromSeconds(6);

    [Field] private Popup emergencyPopup;
    [Field] private AppUpgradeConfigVariable appUpgradeConfig;
    [Field] private EnvironmentVariable currentEnvironment;
    [Field] private IntVariable playerBuildNumber;

    private string VersionKey => StoredConfig + playerBuildNumber.Value.ToString(CultureInfo.InvariantCulture);

    protected override IEnumerator LoadInternalEnumerator()
    {
        Task<AppUpgrade.Config> stored = Task.Run(ReadStored);
        yield return stored;
        appUpgradeConfig.Value = stored.Result;
        if (currentEnvironment.Settings.KVAddressablesRemoteLoadUrl == "") yield break;
        Routine answer = CoroutineSurrogate.StartCoroutine(LoadForceUpgrade());
        if (appUpgradeConfig.Value.UpgradeType >= AppUpgrade.Type.Forced) yield return answer;
    }

    /// <summary>Without an answer, the last one holds.</summary>
    private IEnumerator LoadForceUpgrade()
    {
        string address =
            $"{currentEnvironment.Settings.KVAddressablesRemoteLoadUrl.TrimEnd('/')}/{AppUpgrade.GetPlatformSuffix()}/{playerBuildNumber.Value}/{FileName}";
        Task<AppUpgrade.RequestOperation> request = Task.Run(() => AppUpgrade.RequestUpdateTypeForThisAppVersionAsync(address, patience));
        yield return request;
        if (request.Result.Success)
        {
            appUpgradeConfig.Value = request.Result.AppUpgradeConfig;
            PersistenceService.Set(VersionKey, JsonSerializer.Serialize(appUpgradeConfig.Value), Domain, PersistenceScope.Device);
        }
        while (appUpgradeConfig.Value.UpgradeType == AppUpgrade.Type.Emergency)
        {
            if (!Popup.IsOpen(emergencyPopup)) Popup.Open(emergencyPopup); // a new screen closes all others
            yield return null;
        }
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
            return new();
        }
    }
}
