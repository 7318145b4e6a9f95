using Game.Configuration;
using Game.Core;

namespace Game.Ads;

/// <summary>How the game names itself to the source of films.</summary>
public sealed class AdsConfiguration : DataAsset
{
    [Field] private AppKeysToPlatform[] appKeys = [];
    [Field] private EnvironmentVariable currentEnvironment;
    /// <summary>In this environment films are shown in test mode.</summary>
    [Field] private Environments targetTestEnvironment;

    public bool IsTestEnvironment() => currentEnvironment.Value == targetTestEnvironment;

    /// <summary>Empty for a platform without keys. The machine's settings hold over content.</summary>
    public string GetCurrentPlatformAppKey()
    {
        if (Array.Find(appKeys, static keys => keys.Platform == DeviceInfo.Platform) is not { } found) return "";
        Log.Info($"{Name}: Configuring for {found.Platform} with key: ***");
        return Application.Setting(currentEnvironment.Settings.Name, "adsKey") ?? found.GetAppKey(currentEnvironment.Value);
    }
}

[Fields]
public sealed class AppKeysToPlatform
{
    [Field] private string platform = "";
    [Field] private string live = "";
    [Field] private string dev = "";
    [Field] private string staging = "";

    public string Platform => platform;

    public string GetAppKey(Environments environment) => environment switch
    {
        Environments.Development or Environments.Test => dev,
        Environments.Staging => staging,
        Environments.Production => live,
        _ => throw new ArgumentOutOfRangeException(nameof(environment)),
    };
}
