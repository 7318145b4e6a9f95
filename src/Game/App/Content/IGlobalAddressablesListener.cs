namespace Game.App.Content;

/// <summary>Follows the content and its updates. Always called on the main thread.</summary>
public interface IGlobalAddressablesListener
{
    /// <param name="version">The content in use.</param>
    /// <param name="isFastMode">Whether the game plays what lies in its folder, whatever the server has.</param>
    void OnInitialized(int version, bool isFastMode);
    void OnStartedCheckingForUpdates();
    void OnFinishedCheckingForUpdates(bool isNewContentAvailable, int newVersion);
    void OnDownloadProgress(int newVersion, IReadOnlyList<string> bundles, float progress);
    void OnContentDownloadFinished(ContentDownloadOperationResult result);
    void OnNewContentInstalled(int version);
}

/// <summary>What came of a download. Without a catalogue it failed, and nothing has changed.</summary>
public sealed record ContentDownloadOperationResult(int Version, ContentCatalog ContentCatalogData)
{
    public bool Success => ContentCatalogData != null;

    /// <summary>Makes the new content the game's own. Only where no screen is in use.</summary>
    public void InstallContent() => KVAddressables.Install(ContentCatalogData);
}

/// <summary>The share that has arrived, from 0 to 1, and the bundles that are complete.</summary>
public sealed record ContentDownloadProgress(float Progress, IReadOnlyList<string> AssetsDownloaded);
