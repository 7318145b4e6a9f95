using System.Collections;
using Engine.Content;
using Game.Core;
using Game.Persistence;

namespace Game.App.Content;

/// <summary>Knows which content the game uses, and changes it.</summary>
/// <param name="config">Where releases come from.</param>
/// <param name="wanted">The labels of what is downloaded as soon as there is another release.</param>
/// <param name="listener">Is told what happens.</param>
internal sealed class ContentLayer(EnvironmentConfig config, IReadOnlyCollection<string> wanted, IGlobalAddressablesListener listener)
{
    private const string FastModeKey = "kvaddr_is_fast_mode_build_";
    private const string Domain = "content";

    private static readonly WaitRealSeconds pauseBetweenChecks = new(5);
    /// <summary>How long a release in doubt waits for another to take its place.</summary>
    private static readonly TimeSpan patience = TimeSpan.FromSeconds(3);

    private readonly string versionKey = config.Name + "___cv_catalog_version__";
    private readonly ContentCache cache = new(config.Name);
    private readonly ContentServer server = new(config.CompleteUrl);
    private int bundledVersion, latestVersion = -1;
    /// <summary>What proved useless in this run is not tried again, however often the server offers it.</summary>
    private int uselessVersion = -1;
    private ContentCatalog catalog = ContentCatalog.Empty(0);
    private ReleasedContent files;
    private ReleaseTrial trial;
    private Task<bool> firstCheck;
    private bool isFastMode, isChecking;
    private volatile bool hasEnded;

    public int CurrentVersion { get; private set; }
    public bool IsNewContentAvailable { get; private set; }

    /// <summary>Brings back the release that arrived last. Before that changes anything, the server is asked for another.</summary>
    public async Task Start()
    {
        ApplicationEvents.Quitting += () => hasEnded = true;
        (ContentCatalog kept, ReleasedContent release) = await Task.Run(FindOwnContent);
        if (isFastMode) return;
        CurrentVersion = kept?.Version ?? bundledVersion;
        if (config.BaseUrl != "") firstCheck = Task.Run(Fetch);
        if (kept != null && firstCheck != null && cache.TrialOf(kept.Version).IsInDoubt)
        {
            await Task.WhenAny(firstCheck, Task.Delay(patience));
            (kept, release) = await Task.Run(FindOwnContent);
            CurrentVersion = kept?.Version ?? bundledVersion;
        }
        if (kept != null) Use(kept, release);
    }

    public void BeginChecks()
    {
        Tell(() => listener.OnInitialized(CurrentVersion, isFastMode));
        if (!isFastMode) StartChecks();
    }

    public async Task<bool> FindNewContent()
    {
        if (await FindLatestVersion().ConfigureAwait(false) is not { } version) return false;
        return version != CurrentVersion && version != uselessVersion;
    }

    /// <summary>A version below 1 stands for the latest.</summary>
    public async Task<ContentDownloadOperationResult> Download(int version, IReadOnlyCollection<string> labels, IProgress<ContentDownloadProgress> progress)
    {
        if (version < 1) version = latestVersion != -1 ? latestVersion : await FindLatestVersion().ConfigureAwait(false) ?? -1;
        if (await FindCatalog(version).ConfigureAwait(false) is not { } found) return new(version, null);
        if (!await new ContentDownload(cache, server, found, Report).Run(found.Find(labels)).ConfigureAwait(false)) return new(version, null);
        ContentDownloadOperationResult result = new(version, found);
        Tell(() =>
        {
            if (version != CurrentVersion) listener.OnContentDownloadFinished(result);
        });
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
        if (hasArrived && current == catalog) Replace(current, cache.Open(current));
        return hasArrived;
    }

    public void Install(ContentCatalog downloaded)
    {
        if (Open(downloaded) is { } release) Use(downloaded, release);
        else uselessVersion = downloaded.Version;
        IsNewContentAvailable = false;
        StartChecks();
        Tell(() => listener.OnNewContentInstalled(CurrentVersion));
    }

    private static int ReadBundledVersion()
    {
        string path = PersistenceService.Get("KVAddressablesRuntimeDataPath", Domain, PersistenceScope.Device, defaultValue: "kv_settings.json");
        return (int)ContentNode.Parse(path, ContentFiles.ReadBytes(path))["BundledContentVersion"].Number;
    }

    /// <summary>
    /// Finds the release that arrived last. One older than the program's own content has served its time; a spoilt one is
    /// forgotten, so that it is downloaded again; one that the game does not get along with waits for its successor.
    /// </summary>
    private (ContentCatalog Catalog, ReleasedContent Files) FindOwnContent()
    {
        bundledVersion = ReadBundledVersion();
        (ContentCatalog, ReleasedContent) found = default;
        Guard.Call(() => found = OpenNewest()); // whatever is wrong with it, the program has content of its own
        return found;
    }

    private (ContentCatalog Catalog, ReleasedContent Files) OpenNewest()
    {
        isFastMode = PersistenceService.Get<int>(FastModeKey, Domain, PersistenceScope.Device) == 1;
        if (isFastMode)
        {
            PersistenceService.Delete(FastModeKey, Domain, PersistenceScope.Device);
            return default;
        }
        int stored = cache.ReadNewest() ?? PersistenceService.Get<int>(versionKey, Domain, PersistenceScope.Device);
        if (stored <= bundledVersion) return default;
        if (!cache.TrialOf(stored).MayBegin())
        {
            Log.Error($"The game did not get going with the content {stored}, so it plays with what came with the program.");
            uselessVersion = stored;
            return default;
        }
        (ContentCatalog Catalog, ReleasedContent Files) kept = OpenKept(stored);
        if (kept.Files != null) return kept;
        cache.Forget(stored);
        PersistenceService.Delete(versionKey, Domain, PersistenceScope.Device);
        return default;
    }

    private (ContentCatalog Catalog, ReleasedContent Files) OpenKept(int version)
    {
        ContentCatalog kept = cache.ReadCatalog(version);
        if (kept == null) return default;
        if (kept.Find(wanted).All(cache.Has)) return (kept, Open(kept));
        Log.Error($"The downloaded content {version} is no longer complete.");
        return default;
    }

    private ReleasedContent Open(ContentCatalog kept)
    {
        try
        {
            return cache.Open(kept);
        }
        catch (Exception fault) when (fault is InvalidDataException or IOException or UnauthorizedAccessException)
        {
            Log.Error($"The downloaded content {kept.Version} cannot be used. {fault.Message}");
            if (fault is InvalidDataException) cache.Remove(kept);
            return null;
        }
    }

    /// <summary>
    /// Makes a release the game's own. It is on trial as long as nothing but the program's own content has led up to it:
    /// whatever goes wrong between two releases is no fault of the newer one.
    /// </summary>
    private void Use(ContentCatalog next, ReleasedContent release)
    {
        trial?.Pass();
        trial = files == null ? cache.TrialOf(next.Version) : null;
        trial?.Begin(whenPassed: () => Task.Run(MendBundles));
        if (Guard.Try(() => Replace(next, release)))
        {
            PersistenceService.Set(versionKey, next.Version, Domain, PersistenceScope.Device);
            return;
        }
        Log.Error($"The content {next.Version} cannot be used.");
        trial?.End();
        ContentFiles.Replace(release, files);
        uselessVersion = next.Version;
        CurrentVersion = files == null ? bundledVersion : catalog.Version;
    }

    private void Replace(ContentCatalog next, ReleasedContent release)
    {
        ContentFiles.Replace(files, release, files?.SharedWith(release));
        files = release;
        catalog = next;
        CurrentVersion = next.Version;
    }

    /// <summary>Downloads bundles anew that the disk has spoilt since they arrived. The next start reads them.</summary>
    private async Task MendBundles()
    {
        if (config.BaseUrl == "") return;
        ContentCatalog current = catalog;
        await new ContentDownload(cache, server, current, static _ => { }).Run(current.Bundles.Where(cache.IsSpoilt), anew: true).ConfigureAwait(false);
    }

    private async Task<ContentCatalog> FindCatalog(int version)
    {
        if (version == bundledVersion && version != CurrentVersion) return ContentCatalog.Empty(version); // the release in use was withdrawn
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

    /// <summary>Looks for another release every few seconds, until one has arrived.</summary>
    private IEnumerator Check()
    {
        Task<bool> arrival = firstCheck ?? Task.Run(Fetch);
        firstCheck = null;
        while (true)
        {
            Tell(listener.OnStartedCheckingForUpdates);
            yield return arrival;
            if (arrival.Result) break;
            yield return pauseBetweenChecks;
            arrival = Task.Run(Fetch);
        }
        isChecking = false;
    }

    /// <summary>
    /// Asks the server for another release and downloads it; the next start begins with it at the latest. All of this runs on workers
    /// and from what came with the program, so whatever the release in use holds, it cannot keep its successor away.
    /// </summary>
    private async Task<bool> Fetch()
    {
        IsNewContentAvailable = await FindNewContent().ConfigureAwait(false);
        int version = latestVersion;
        if (!IsNewContentAvailable)
        {
            Tell(() => listener.OnFinishedCheckingForUpdates(false, 0));
            return false;
        }
        Tell(() => listener.OnFinishedCheckingForUpdates(true, version));
        bool hasArrived = (await Download(version, wanted, null).ConfigureAwait(false)).Success;
        if (hasArrived) Guard.Call(() => cache.KeepNewest(version));
        else uselessVersion = version;
        return hasArrived;
    }

    /// <summary>Tells the main thread, unless the game has ended meanwhile.</summary>
    private void Tell(Action action)
    {
        if (!hasEnded) EngineThreadDispatcher.Invoke(action, false);
    }
}
