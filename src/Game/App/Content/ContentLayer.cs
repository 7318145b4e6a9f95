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

    private readonly ContentCache cache = new(config.Name);
    private readonly ContentServer server = new(config.CompleteUrl);
    private ReleaseChoice choice;
    private int bundledVersion, latestVersion = -1;
    /// <summary>What could not be downloaded is left to the next run, however often the server offers it.</summary>
    private int missedVersion = -1;
    /// <summary>What is in use; null for what came with the program.</summary>
    private ReleasedContent release;
    private ReleaseTrial trial;
    private Task<ContentCatalog> firstCheck;
    private bool isFastMode, isChecking;
    private volatile bool hasEnded;

    public int CurrentVersion => isFastMode ? 0 : release?.Catalog.Version ?? bundledVersion;
    public bool IsNewContentAvailable { get; private set; }

    /// <summary>Brings back the release that is to be played with, if there is one.</summary>
    public async Task Start()
    {
        ApplicationEvents.Quitting += () => hasEnded = true;
        ReleasedContent next = await Task.Run(Prepare);
        while (next != null && !TryUse(next)) next = await Task.Run(OpenChosen);
    }

    public void BeginChecks()
    {
        Tell(() => listener.OnInitialized(CurrentVersion, isFastMode));
        if (!isFastMode) StartChecks();
    }

    /// <summary>What the disk has spoilt counts as new again.</summary>
    public async Task<bool> FindNewContent() => await FindLatestVersion().ConfigureAwait(false) is { } version && version != missedVersion
        && (version != choice.Newest || version > bundledVersion && !cache.Has(version));

    /// <summary>A version below 1 stands for the latest.</summary>
    public async Task<ContentDownloadOperationResult> Download(int version, IReadOnlyCollection<string> labels, IProgress<ContentDownloadProgress> progress)
    {
        if (version < 1) version = latestVersion != -1 ? latestVersion : await FindLatestVersion().ConfigureAwait(false) ?? -1;
        ContentDownloadOperationResult result = new(version, await Bring(version, labels, progress).ConfigureAwait(false));
        Tell(() => Offer(result));
        return result;
    }

    public long GetDownloadSize(string label) =>
        release == null ? 0 : release.Catalog.Find([label]).Where(bundle => !cache.Has(bundle)).Sum(static bundle => bundle.Size);

    public async Task<bool> DownloadDependencies(string label, IProgress<ContentDownloadProgress> progress)
    {
        if (release == null || release.Catalog.Find([label]).All(bundle => cache.IsIn(release, bundle))) return true;
        ContentCatalog current = release.Catalog;
        Task<bool> download = new ContentDownload(cache, server, current, state => progress?.Report(state)).Run(current.Find([label]));
        trial?.Excuse(download);
        bool hasArrived = await download;
        if (hasArrived && current.Version == CurrentVersion && Open(current.Version) is { } whole) Replace(whole);
        return hasArrived;
    }

    public void Install(ContentCatalog downloaded)
    {
        choice.Take(downloaded.Version);
        if (Open(downloaded.Version) is { } next && (release != null || choice.TryBegin(downloaded.Version))) TryUse(next);
        IsNewContentAvailable = false;
        StartChecks();
        Tell(() => listener.OnNewContentInstalled(CurrentVersion));
    }

    private static int ReadBundledVersion()
    {
        string path = PersistenceService.Get("KVAddressablesRuntimeDataPath", Domain, PersistenceScope.Device, defaultValue: "kv_settings.json");
        return (int)ContentNode.Parse(path, ContentFiles.ReadBytes(path))["BundledContentVersion"].Number;
    }

    /// <summary>Looks for another release before the last one can change anything, and then opens the one to begin with.</summary>
    private async Task<ReleasedContent> Prepare()
    {
        bundledVersion = ReadBundledVersion();
        choice = new(cache.Folder, bundledVersion, PersistenceService.Get<int>(config.Name + "___cv_catalog_version__", Domain, PersistenceScope.Device));
        isFastMode = PersistenceService.Get<int>(FastModeKey, Domain, PersistenceScope.Device) == 1;
        PersistenceService.Delete(FastModeKey, Domain, PersistenceScope.Device);
        if (isFastMode) return null;
        if (config.BaseUrl != "") firstCheck = Task.Run(Fetch);
        if (firstCheck != null && choice.IsInDoubt) await Task.WhenAny(firstCheck, Task.Delay(patience)).ConfigureAwait(false);
        return OpenChosen();
    }

    /// <summary>Opens the release to begin with; null if that is what came with the program.</summary>
    private ReleasedContent OpenChosen()
    {
        if (choice.Find().FirstOrDefault(bundledVersion) != choice.Newest)
            Log.Error($"The game did not get going with the content {choice.Newest}, so this run does without it.");
        foreach (int version in choice.Find())
            if (Open(version) is { } found && choice.TryBegin(version)) return found;
        choice.TryBegin(bundledVersion);
        return null;
    }

    /// <summary>Opens a release as far as it is here; null if it cannot be used.</summary>
    private ReleasedContent Open(int version)
    {
        ContentCatalog kept = cache.ReadCatalog(version);
        try
        {
            if (kept != null && kept.Find(wanted).All(cache.Has)) return cache.Open(kept);
            Log.Error($"The downloaded content {version} is no longer complete.");
            cache.Forget(version);
        }
        catch (Exception fault) when (fault is InvalidDataException or IOException or UnauthorizedAccessException)
        {
            Log.Error($"The downloaded content {version} cannot be used. {fault.Message}");
            bool wasSpoilt = false;
            if (fault is not InvalidDataException || !Guard.Try(() => wasSpoilt = cache.RemoveSpoilt(kept))) return null; // the next start may fare better
            if (wasSpoilt) return Open(version);
            choice.Refuse(version);
        }
        return null;
    }

    /// <summary>
    /// Makes a release the game's own. It is on trial as long as nothing but the program's own content has led up to it:
    /// whatever goes wrong between two releases is no fault of the newer one.
    /// </summary>
    private bool TryUse(ReleasedContent next)
    {
        trial?.End();
        trial = release == null ? new(choice, next.Catalog.Version) : null;
        trial?.Begin(whenPassed: MendBundles);
        if (Guard.Try(() => Replace(next))) return true;
        Log.Error($"The content {next.Catalog.Version} cannot be used.");
        trial?.End();
        ContentFiles.Replace(next, release);
        choice.Refuse(next.Catalog.Version);
        return false;
    }

    private void Replace(ReleasedContent next)
    {
        ContentFiles.Replace(release, next, release?.SharedWith(next));
        release = next;
    }

    /// <summary>Downloads bundles anew that the disk has spoilt since they arrived. The next start reads them.</summary>
    private async Task MendBundles()
    {
        if (config.BaseUrl == "") return;
        ContentCatalog current = release.Catalog;
        await new ContentDownload(cache, server, current, static _ => { }).Run(current.Bundles.Where(cache.IsSpoilt), anew: true).ConfigureAwait(false);
    }

    /// <summary>Downloads what a release has under the labels. Gives its catalogue, or null if not all of that has arrived.</summary>
    private async Task<ContentCatalog> Bring(int version, IReadOnlyCollection<string> labels, IProgress<ContentDownloadProgress> progress)
    {
        if (await FindCatalog(version).ConfigureAwait(false) is not { } found) return null;
        return await new ContentDownload(cache, server, found, Report).Run(found.Find(labels)).ConfigureAwait(false) ? found : null;

        void Report(ContentDownloadProgress state)
        {
            progress?.Report(state);
            Tell(() => listener.OnDownloadProgress(version, state.AssetsDownloaded, state.Progress));
        }
    }

    /// <summary>Has a release installed at the next opportunity. False if none has arrived, or if it is in use.</summary>
    private bool Offer(ContentDownloadOperationResult downloaded)
    {
        if (!downloaded.Success || downloaded.Version == CurrentVersion) return false;
        listener.OnContentDownloadFinished(downloaded);
        return true;
    }

    private async Task<ContentCatalog> FindCatalog(int version)
    {
        if (version == bundledVersion && version != choice.Newest) return ContentCatalog.Empty(version); // all releases were withdrawn
        if (version < 1 || version == bundledVersion) return null;
        if (cache.ReadCatalog(version) is { } kept) return kept;
        try
        {
            ContentCatalog found = await server.ReadCatalog(version).ConfigureAwait(false);
            return found.After([.. cache.FindPresent(cache.ReadCatalog(choice.Proven))]);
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

    /// <summary>Looks for another release every few seconds, until one waits to be installed.</summary>
    private IEnumerator Check()
    {
        Task<ContentCatalog> arrival = firstCheck ?? Task.Run(Fetch);
        firstCheck = null;
        while (true)
        {
            Tell(listener.OnStartedCheckingForUpdates);
            yield return arrival;
            if (Offer(new(latestVersion, arrival.Result))) break;
            yield return pauseBetweenChecks;
            arrival = Task.Run(Fetch);
        }
        isChecking = false;
    }

    /// <summary>
    /// Asks the server for another release and downloads it. The next start begins with it, even if that comes before all else has arrived
    /// that the device has of the present one. All of this runs on workers and from what came with the program, so whatever the release in
    /// use holds, it cannot keep its successor away.
    /// </summary>
    private async Task<ContentCatalog> Fetch()
    {
        IsNewContentAvailable = await FindNewContent().ConfigureAwait(false);
        int version = IsNewContentAvailable ? latestVersion : 0;
        Tell(() => listener.OnFinishedCheckingForUpdates(version > 0, version));
        if (version == 0) return null;
        if (await Bring(version, wanted, null).ConfigureAwait(false) is not { } arrived)
        {
            missedVersion = version;
            return null;
        }
        IEnumerable<string> known = cache.FindPresent(cache.ReadCatalog(choice.Newest)).SelectMany(static bundle => bundle.Labels);
        choice.Take(version);
        foreach (string label in known.Except(wanted)) await Bring(version, [label], null).ConfigureAwait(false); // or else when it is next needed
        return arrived;
    }

    /// <summary>Tells the main thread, unless the game has ended meanwhile.</summary>
    private void Tell(Action action)
    {
        if (!hasEnded) EngineThreadDispatcher.Invoke(action, false);
    }
}
