using System.Collections;
using Engine.Content;
using Game.Core;
using Game.Persistence;

namespace Game.App.Content;

/// <summary>Knows which content the game uses, and changes it.</summary>
internal sealed class ContentLayer(EnvironmentConfig config, IGlobalAddressablesListener listener)
{
    private const string FastModeKey = "kvaddr_is_fast_mode_build_";
    private const string Domain = "content";

    private static readonly WaitRealSeconds pauseBetweenChecks = new(5);

    private readonly string versionKey = config.Name + "___cv_catalog_version__";
    private readonly ContentCache cache = new(config.Name);
    private readonly ContentServer server = new(config.CompleteUrl);
    private readonly int bundledVersion = ReadBundledVersion();
    private int latestVersion = -1;
    private ContentCatalog catalog = new([]);
    private ReleasedContent files;
    private bool isFastMode, isChecking;
    private volatile bool hasEnded;

    public int CurrentVersion { get; private set; }
    public bool IsNewContentAvailable { get; private set; }

    public async Task Start()
    {
        ApplicationEvents.Quitting += () => hasEnded = true;
        (ContentCatalog kept, ReleasedContent release) = await Task.Run(FindOwnContent);
        CurrentVersion = isFastMode ? 0 : bundledVersion;
        if (release != null) Use(kept, release);
    }

    public void BeginChecks()
    {
        Tell(() => listener.OnInitialized(CurrentVersion, isFastMode));
        if (!isFastMode && config.BaseUrl != "") StartChecks();
    }

    public async Task<bool> FindNewContent()
    {
        if (await FindLatestVersion().ConfigureAwait(false) is not { } version) return false;
        return version != CurrentVersion;
    }

    /// <summary>A version below 1 stands for the latest.</summary>
    public async Task<ContentDownloadOperationResult> Download(int version, IReadOnlyCollection<string> labels, IProgress<ContentDownloadProgress> progress)
    {
        if (version < 1) version = latestVersion != -1 ? latestVersion : await FindLatestVersion().ConfigureAwait(false) ?? -1;
        if (await FindCatalog(version).ConfigureAwait(false) is not { } found) return new(version, null);
        if (!await new ContentDownload(cache, server, found, Report).Run(found.Find(labels)).ConfigureAwait(false)) return new(version, null);
        ContentDownloadOperationResult result = new(version, found);
        Tell(() => listener.OnContentDownloadFinished(result));
        return result;

        void Report(ContentDownloadProgress state)
        {
            progress?.Report(state);
            Tell(() => listener.OnDownloadProgress(version, state.AssetsDownloaded, state.Progress));
        }
    }

    public long GetDownloadSize(string label) => catalog.Find([label]).Where(bundle => !cache.Has(bundle)).Sum(static bundle => bundle.Size);

    public async Task<bool> DownloadDependencies(string label, IProgress<ContentDownloadProgress> progress)
    {
        if (GetDownloadSize(label) == 0) return true;
        ContentCatalog current = catalog;
        bool hasArrived = await new ContentDownload(cache, server, current, state => progress?.Report(state)).Run(current.Find([label]));
        if (hasArrived && current == catalog) Use(current, cache.Open(current));
        return hasArrived;
    }

    public void Install(ContentCatalog downloaded)
    {
        ReleasedContent next = cache.Open(downloaded);
        cache.Keep(downloaded);
        PersistenceService.Set(versionKey, downloaded.Version, Domain, PersistenceScope.Device);
        Use(downloaded, next);
        IsNewContentAvailable = false;
        StartChecks();
        Tell(() => listener.OnNewContentInstalled(CurrentVersion));
    }

    private static int ReadBundledVersion()
    {
        const string path = "kv_settings.json";
        return (int)ContentNode.Parse(path, ContentFiles.ReadBytes(path))["BundledContentVersion"].Number;
    }

    /// <summary>
    /// Finds the release that was installed last. One older than the program's own content has served its time; a spoilt
    /// one is forgotten, so that it is downloaded again.
    /// </summary>
    private (ContentCatalog Catalog, ReleasedContent Files) FindOwnContent()
    {
        isFastMode = PersistenceService.Get<int>(FastModeKey, Domain, PersistenceScope.Device) == 1;
        if (isFastMode)
        {
            PersistenceService.Delete(FastModeKey, Domain, PersistenceScope.Device);
            return default;
        }
        int stored = PersistenceService.Get<int>(versionKey, Domain, PersistenceScope.Device);
        if (stored <= bundledVersion) return default;
        (ContentCatalog Catalog, ReleasedContent Files) kept = OpenKept(stored);
        if (kept.Files == null) PersistenceService.Delete(versionKey, Domain, PersistenceScope.Device);
        return kept;
    }

    private (ContentCatalog Catalog, ReleasedContent Files) OpenKept(int version)
    {
        ContentCatalog kept = cache.ReadCatalog(version);
        if (kept == null) return default;
        try
        {
            return (kept, cache.Open(kept));
        }
        catch (Exception fault) when (fault is InvalidDataException or IOException or UnauthorizedAccessException)
        {
            Log.Warning($"The downloaded content {version} cannot be used. {fault.Message}");
            if (fault is InvalidDataException) cache.Remove(kept);
            return default;
        }
    }

    private void Use(ContentCatalog next, ReleasedContent release)
    {
        ContentFiles.Replace(files, release, files?.SharedWith(release));
        files = release;
        catalog = next;
        CurrentVersion = next.Version;
    }

    private async Task<ContentCatalog> FindCatalog(int version)
    {
        if (version < 1 || version == bundledVersion) return null;
        if (cache.ReadCatalog(version) is { } kept) return kept;
        try
        {
            return await server.ReadCatalog(version).ConfigureAwait(false);
        }
        catch (Exception fault) when (ContentServer.IsExpected(fault))
        {
            Log.Error($"Failed to get catalog at {server.AddressOfCatalog(version)} error: {fault.Message}");
            return null;
        }
    }

    private async Task<int?> FindLatestVersion()
    {
        try
        {
            return latestVersion = await server.ReadLatestVersion().ConfigureAwait(false);
        }
        catch (Exception fault) when (ContentServer.IsExpected(fault))
        {
            if (!hasEnded) Log.Warning($"Error when trying to get latest content version from [{server.AddressOfLatest}]: {fault.Message}");
            return null;
        }
    }

    private void StartChecks()
    {
        if (isChecking || config.BaseUrl == "") return;
        isChecking = true;
        CoroutineSurrogate.StartCoroutine(Check());
    }

    /// <summary>Looks for new content every few seconds, until there is some.</summary>
    private IEnumerator Check()
    {
        while (!IsNewContentAvailable)
        {
            listener.OnStartedCheckingForUpdates();
            Task<bool> answer = FindNewContent();
            yield return answer;
            IsNewContentAvailable = answer.Result;
            listener.OnFinishedCheckingForUpdates(IsNewContentAvailable, IsNewContentAvailable ? latestVersion : 0);
            if (!IsNewContentAvailable) yield return pauseBetweenChecks;
        }
        isChecking = false;
    }

    /// <summary>Tells the main thread, unless the game has ended meanwhile.</summary>
    private void Tell(Action action)
    {
        if (!hasEnded) EngineThreadDispatcher.Invoke(action, false);
    }
}
