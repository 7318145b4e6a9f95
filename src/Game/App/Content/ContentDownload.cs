namespace Game.App.Content;

/// <summary>Brings the bundles of one release to this device, one after the other.</summary>
internal sealed class ContentDownload(ContentCache cache, ContentServer server, ContentCatalog catalog, Action<ContentDownloadProgress> report)
{
    private readonly List<string> finished = [];
    private long size, arrived;
    private int percent;

    /// <summary>Gives false, and a line in the log, if anything did not arrive.</summary>
    /// <param name="wanted">What to download, and the catalogue with it.</param>
    /// <param name="anew">Whether to replace what is there already.</param>
    public async Task<bool> Run(IEnumerable<ContentBundle> wanted, bool anew = false)
    {
        try
        {
            ContentBundle[] missing = [.. wanted.Where(bundle => anew || !cache.Has(bundle))];
            size = missing.Sum(static bundle => bundle.Size);
            foreach (ContentBundle bundle in missing)
            {
                await cache.Keep(bundle, file => server.Download(catalog.Version, bundle, file, Count), anew).ConfigureAwait(false);
                finished.Add(bundle.Name);
                Report();
            }
            cache.Keep(catalog);
            return true;
        }
        catch (Exception fault) when (ContentServer.IsExpected(fault))
        {
            Log.Warning($"The content {catalog.Version} could not be downloaded. {fault.Message}");
            return false;
        }
    }

    private void Count(int bytes)
    {
        arrived += bytes;
        int now = (int)(100 * arrived / size);
        if (now == percent) return;
        percent = now;
        Report();
    }

    private void Report() => report(new((float)arrived / size, [.. finished]));
}
