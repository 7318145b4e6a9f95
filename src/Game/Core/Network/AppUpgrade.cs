using System.Text.Json;
using System.Text.Json.Serialization;

namespace Game.Core.Network;

/// <summary>Asks whether this version of the game should give way to a newer one.</summary>
public static class AppUpgrade
{
    public enum Type { None, Suggested, Forced, Emergency }

    /// <summary>The record that the content server keeps for each version.</summary>
    public sealed class Config
    {
        [JsonInclude, JsonPropertyName("upgradeType")] private string upgradeType = "none";
        [JsonInclude, JsonPropertyName("upgradeToVersion")] private string upgradeToVersion = "";

        [JsonIgnore] public string UpgradeToVersion => upgradeToVersion;
        [JsonIgnore]
        public Type UpgradeType => upgradeType?.ToLowerInvariant() switch
        {
            "suggested" => Type.Suggested,
            "forced" => Type.Forced,
            "emergency" => Type.Emergency,
            _ => Type.None,
        };

        public override string ToString() => $"upgrade type : {upgradeType} - upgrade to version: {upgradeToVersion}";
    }

    /// <summary>The record, or nothing if it could not be had.</summary>
    public sealed record RequestOperation(Config AppUpgradeConfig)
    {
        public bool Success => AppUpgradeConfig != null;
    }

    /// <summary>
    /// Asks for the record, for at most 2 seconds unless told otherwise. Never fails. It can shut the game, so it is not
    /// taken from where anybody on the way could have written it.
    /// </summary>
    public static async Task<RequestOperation> RequestUpdateTypeForThisAppVersionAsync(string configFileUrl, TimeSpan? timeout = null)
    {
        if (!SharedHttp.IsPrivate(configFileUrl)) return new((Config)null);
        string text = await SharedHttp.TryGetText(configFileUrl, timeout ?? TimeSpan.FromSeconds(2)).ConfigureAwait(false);
        try
        {
            return new(JsonSerializer.Deserialize<Config>(text ?? "null"));
        }
        catch (JsonException)
        {
            return new((Config)null);
        }
    }

    /// <summary>The part of the record's address that names the kind of device.</summary>
    public static string GetPlatformSuffix() => DeviceInfo.Platform;
}
