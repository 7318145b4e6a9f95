using Game.Variables;

namespace Game.Configuration;

/// <summary>Addresses and keys of one environment's servers. In addresses, the build numbers may stand as placeholders.</summary>
public sealed class EnvironmentSettings : DataAsset
{
    private const string PlayerBuildPlaceholder = "[KVPlayerBuildNumber]";
    private const string ContentBuildPlaceholder = "[KVContentBuildNumber]";

    [Field] private string kvAddressablesRemoteBuildPath = "";
    [Field] private string kvAddressablesRemoteLoadUrl = "";
    [Field] private string kvAddressablesBucketUrl = "";
    [Field] private string vaultraURL = "";
    [Field] private string braskoUrl = "";
    [Field] private string analyticsUrl = "";
    [Field] private FacebookAppReference facebookAppReference = new();

    private IntVariable playerBuildNumber;
    private IntVariable contentBuildNumber;

    public int PlayerBuildNumber => playerBuildNumber.Value;
    public int ContentBuildNumber => contentBuildNumber.Value;

    /// <summary>Where the content build puts what is loaded from afar.</summary>
    public string KVAddressablesRemoteBuildPath => EvaluateString(kvAddressablesRemoteBuildPath);
    /// <summary>Where the game loads new content from.</summary>
    public string KVAddressablesRemoteLoadUrl => EvaluateString(kvAddressablesRemoteLoadUrl);
    public string KVAddressablesBucketUrl => kvAddressablesBucketUrl;
    /// <summary>The backend of accounts and saved games.</summary>
    public string Vaultraurl => vaultraURL;
    /// <summary>The service that keeps the player's consent.</summary>
    public string BraskoUrl => braskoUrl;
    public FacebookAppReference FacebookAppReference => facebookAppReference;

    /// <summary>The collector of analytics events. "[ApiKey]" stands for the key.</summary>
    public string AnalyticsUrl => analyticsUrl;
    /// <summary>Names the game to the analytics service.</summary>
    public string APIKey => Secrets.Read(Name, "apiKey");
    /// <summary>Signs what is sent to the analytics service.</summary>
    public string HMACKey => Secrets.Read(Name, "hmacKey");

    public void SetBuildNumbers(IntVariable player, IntVariable content)
    {
        playerBuildNumber = player;
        contentBuildNumber = content;
    }

    public void OverriteRemoteLoadUrl(string serverAddress) => kvAddressablesRemoteLoadUrl = serverAddress;

    public string EvaluateString(string text) => text
        .Replace(PlayerBuildPlaceholder, PlayerBuildNumber.ToString())
        .Replace(ContentBuildPlaceholder, ContentBuildNumber.ToString());
}
