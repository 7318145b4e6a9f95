namespace Game.Menus.Sharing;

/// <summary>An app that takes a link.</summary>
public sealed class DirectLinkShare : NativeAppShareBase
{
    [Field] private string defaultUrl = "";
    [Field] private PerPlatformLinkData[] perPlatformLinkOverrides = [];

    public void ShareDefaultLink()
    {
        if (PerPlatform.Find(perPlatformLinkOverrides) is { } link) ShareLink(link.TargetURL, link.UseOpenURL);
        else ShareLink(defaultUrl, useOpenURL: true);
    }

    /// <param name="url">The link to pass on.</param>
    /// <param name="useOpenURL">Whether the app is reached by an address that holds the link. Otherwise it gets the link as a message.</param>
    public void ShareLink(string url, bool useOpenURL)
    {
        if (string.IsNullOrEmpty(url))
        {
            Log.Error("Trying to share an empty of null URL");
            return;
        }
        if (!MayShare()) return;
        Log.Info($"Share Link :: URL:{url} | useOpenURL{useOpenURL}");
        if (useOpenURL) Application.OpenAddress(string.Format(MessageScheme, Uri.EscapeDataString(url)));
        else NativeAppShareService.ShareMessage(this, url);
    }
}

[Fields]
public sealed class PerPlatformLinkData : PerPlatform
{
    [Field] private string targetURL = "";
    [Field] private bool useOpenURL;

    public string TargetURL => targetURL;
    public bool UseOpenURL => useOpenURL;
}
