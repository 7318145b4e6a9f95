using Game.Variables;

namespace Game.Configuration;

/// <summary>
/// Addresses and keys of one environment's servers; the machine's settings hold over content. In addresses, the build numbers may stand as placeholders.
/// </summary>
public sealed class EnvironmentSettings : DataAsset
{
    /// <summary>What a real service is given, and refuses, when nobody has set the key.</summary>
    public const string MissingKey = "INVALID-KEY";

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
    /// <summary>Where the game loads new content from. Empty where there is no such server.</summary>
    public string KVAddressablesRemoteLoadUrl => EvaluateString(Application.Setting("Address", "content") ?? kvAddressablesRemoteLoadUrl);
    public string KVAddressablesBucketUrl => kvAddressablesBucketUrl;
    /// <summary>The backend of accounts and saved games.</summary>
    public string Vaultraurl => Application.Setting("Address", "backend") ?? vaultraURL;
    /// <summary>The service that keeps the player's consent.</summary>
    public string BraskoUrl => Application.Setting("Address", "consent") ?? braskoUrl;
    public FacebookAppReference FacebookAppReference => facebookAppReference;

    /// <summary>The collector of analytics events. "[ApiKey]" stands for the key.</summary>
    public string AnalyticsUrl => Application.Setting("Address", "collector") ?? analyticsUrl;
    /// <summary>Names the game to the analytics service.</summary>
    public string APIKey => Application.Setting(Name, "apiKey") ?? MissingKey;
    /// <summary>Signs what is sent to the analytics service.</summary>
    public string HMACKey => Application.Setting(Name, "hmacKey") ?? MissingKey;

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
