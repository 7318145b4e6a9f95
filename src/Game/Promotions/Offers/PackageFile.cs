using Game.Promotions.Data;

namespace Game.Promotions.Offers;

/// <summary>The index of the campaigns. The game reads its packages and its bindings; the rest is for whoever publishes campaigns.</summary>
public sealed class PackageFile : DataAsset
{
    [Field] public int DownloadOffset { get; private set; }
    [Field] public PromoPackageInfo[] Packages { get; private set; } = [];
    [Field] public string[] PersistentDependencies { get; private set; } = [];
    [Field] public string[] ImplicitDependencies { get; private set; } = [];
    [Field] public string[] DownloadList { get; private set; } = [];

    /// <summary>Resolved before any campaign is loaded, for the sake of the values that they remember.</summary>
    [Field] public Dictionary<string, DataAccess> DataAccessDictionary { get; private set; } = [];
}

/// <summary>A campaign, and when it is delivered. Unlike an offer's dates, these are seconds since 1970 in true UTC.</summary>
[Fields]
public sealed record PromoPackageInfo
{
    /// <summary>Also the label under which its offers are listed.</summary>
    [Field] public string CampaignId { get; init; } = "";

    [Field] public string ManifestName { get; init; } = "";
    [Field] public long DownloadDate { get; init; }
    [Field] public bool UserDefinedDownloadDate { get; init; }

    /// <summary>The first second in which it is no longer delivered.</summary>
    [Field] public long ExpireDate { get; init; }

    [Field] public bool UserDefinedExpireDate { get; init; }
}
