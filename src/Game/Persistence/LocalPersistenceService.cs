using Game.Core;
using Game.Users;

namespace Game.Persistence;

/// <summary>
/// Keeps every domain that was touched in memory and writes changes to disk a second later, on a worker.
/// What one frame changed reaches the disk together or not at all. Whatever is still unwritten is written when the game pauses or ends.
/// </summary>
[StartHooks]
public class LocalPersistenceService : AbstractPersistenceService
{
    private const string InternalDomain = "kvpersistence";
    private const string VersionKey = "v";
    private const int ReadTries = 4;

    // Held for as long as files are written, and always taken before dataLock: whoever only needs the data never waits for the disk.
    private static readonly Lock diskLock = new();

    private readonly Lock dataLock = new();
    private readonly DomainFiles files = new(Application.DataFolder);
    // Null stands for a domain without data.
    private readonly Dictionary<string, Dictionary<string, byte[]>> cachedDomains = [];
    private readonly HashSet<string> pendingChanges = [];
    private readonly HashSet<string> damagedDomains = [];
    // What the domains held at the end of a frame, until it is on disk.
    private Dictionary<string, byte[]> packedChanges = [];
    private Timer writer;
    private Task<bool> reading;
    private volatile bool isFailing;

    /// <summary>Whether a file was spoilt, other than those of users who don't play now.</summary>
    public bool HasLostProgress
    {
        get
        {
            string user = UserService.User?.UserId;
            lock (dataLock) return damagedDomains.Any(path => user == null || path.EndsWith("/" + DeviceScope) || path.EndsWith("/" + GetUserScopeName(user)));
        }
    }

    /// <summary>Whether the last write left out what the player owns.</summary>
    public bool IsFailing => isFailing;

    /// <summary>How long the first change waits for others before it is written.</summary>
    public TimeSpan SyncPeriod { get; set; } = TimeSpan.FromSeconds(1);

    /// <summary>How long what could not be written waits for the next attempt, unless there is something else to write before.</summary>
    public TimeSpan RetryPeriod { get; set; } = TimeSpan.FromSeconds(60);

    public override int DataVersion
    {
        get => Get(VersionKey, InternalDomain, PersistenceScope.Device, null, -1);
        set => Set(VersionKey, value, InternalDomain, PersistenceScope.Device, null);
    }

    public override T Get<T>(string key, string domain = null, PersistenceScope scope = PersistenceScope.User, string userId = null, T defaultValue = default)
    {
        string domainPath = GetDomainPath(domain, scope, userId);
        byte[] bytes = null;
        lock (dataLock) GetOrInitializeDomain(domainPath)?.TryGetValue(key, out bytes);
        if (bytes.IsNullOrEmpty()) return defaultValue;
        try
        {
            return DeserializeValue<T>(bytes);
        }
        catch (Exception error)
        {
            Log.Error($"The saved value \"{key}\" of \"{domainPath}\" cannot be read and counts as never saved. {error.Message}");
            return defaultValue;
        }
    }

    public override void Set<T>(string key, T value, string domain = null, PersistenceScope scope = PersistenceScope.User, string userId = null)
    {
        if (value is null)
        {
            Delete(key, domain, scope, userId);
            return;
        }
        byte[] bytes = SerializeValue(value);
        string domainPath = GetDomainPath(domain, scope, userId);
        lock (dataLock)
        {
            Dictionary<string, byte[]> values = GetOrInitializeDomain(domainPath);
            if (values == null) cachedDomains[domainPath] = values = [];
            if (values.TryGetValue(key, out byte[] stored) && stored.AsSpan().SequenceEqual(bytes)) return;
            values[key] = bytes;
            UpdatePendingChanges(domainPath);
        }
    }

    public override void Delete(string key, string domain = null, PersistenceScope scope = PersistenceScope.User, string userId = null)
    {
        string domainPath = GetDomainPath(domain, scope, userId);
        lock (dataLock)
        {
            Dictionary<string, byte[]> values = GetOrInitializeDomain(domainPath);
            if (values == null || !values.Remove(key)) return;
            if (values.Count == 0) ForgetDomain(domainPath);
            else UpdatePendingChanges(domainPath);
        }
    }

    public override void DeleteDomain(string domain, PersistenceScope scope, string userId)
    {
        string domainPath = GetDomainPath(domain, scope, userId);
        lock (dataLock)
        {
            bool isKnownEmpty = cachedDomains.TryGetValue(domainPath, out Dictionary<string, byte[]> values) && values == null;
            if (!isKnownEmpty) ForgetDomain(domainPath);
        }
    }

    public override void SetAsideAsDamaged(string domain, PersistenceScope scope, string userId, string reason)
    {
        string domainPath = GetDomainPath(domain, scope, userId);
        lock (dataLock)
        {
            SetAside(domainPath, reason);
            cachedDomains[domainPath] = null;
        }
    }

    public override IReadOnlyCollection<string> GetDomainKeys(string domain, PersistenceScope scope, string userId)
    {
        string domainPath = GetDomainPath(domain, scope, userId);
        lock (dataLock) return GetOrInitializeDomain(domainPath)?.Keys.ToArray() ?? [];
    }

    public override IReadOnlyCollection<string> GetDomains(PersistenceScope scope, string userId)
    {
        string end = "/" + GetScopeName(scope, userId);
        return [.. FindDomains().Where(path => path.EndsWith(end, StringComparison.Ordinal)).Select(path => path[..^end.Length])];
    }

    public override IReadOnlyCollection<string> GetPersistedUserIds() =>
        [.. FindDomains().Select(static path => GetUserIdFromScopeName(path[(path.LastIndexOf('/') + 1)..])).OfType<string>().Distinct()];

    public override void OnSetAsImplementation(object previousImplementation)
    {
        Application.Focused += OnFocused;
        Application.Paused += OnPaused;
        Application.Quitting += SyncPendingChanges;
        Application.Closed += SyncPendingChanges;
    }

    public override void OnRemovedAsImplementation()
    {
        Application.Focused -= OnFocused;
        Application.Paused -= OnPaused;
        Application.Quitting -= SyncPendingChanges;
        Application.Closed -= SyncPendingChanges;
        SyncPendingChanges();
    }

    /// <summary>Writes all changes before it returns. What cannot be written is logged and tried again later.</summary>
    public void SyncPendingChanges() => WriteNow();

    public override bool WriteNow()
    {
        PackPendingChanges();
        lock (diskLock)
        {
            Dictionary<string, byte[]> payloads;
            lock (dataLock) (payloads, packedChanges) = (packedChanges, []);
            if (payloads.Count == 0) return true;
            try
            {
                foreach ((string domainPath, Exception fault) in files.Write(payloads)) RetryLater([new(domainPath, payloads[domainPath])], fault);
                isFailing = false;
            }
            catch (Exception fault)
            {
                RetryLater(payloads, fault);
                isFailing = true;
            }
            return !isFailing;
        }
    }

    /// <summary>Reads all that was saved, on a worker. False if a file is out of reach; the next call then tries again.</summary>
    public Task<bool> ReadAllDomains() =>
        reading is null or { IsCompletedSuccessfully: true, Result: false } ? reading = Task.Run(TryReadingAllDomains) : reading;

    protected virtual byte[] SerializeValue<T>(T value) => StoredValue.Write(value);

    protected virtual T DeserializeValue<T>(byte[] serializedValue) => StoredValue.Read<T>(serializedValue);

    /// <summary>Reads what was saved while the first scene is still being made.</summary>
    [BeforeFirstScene]
    private static void Begin()
    {
        if (PersistenceService.Implementation is LocalPersistenceService local) local.ReadAllDomains();
    }

    /// <summary>Another program, such as one that makes backups, mostly holds a file for a moment only.</summary>
    private async Task<bool> TryReadingAllDomains()
    {
        for (int triesLeft = ReadTries; ; triesLeft--)
        {
            try
            {
                foreach (string domainPath in files.FindDomains())
                {
                    lock (dataLock) GetOrInitializeDomain(domainPath);
                }
                return true;
            }
            catch (Exception error) when (DomainFiles.IsOutOfReach(error))
            {
                if (triesLeft > 1)
                {
                    await Task.Delay(100).ConfigureAwait(false);
                    continue;
                }
                Log.Error($"The saved data cannot be read: {error.Message}");
                return false;
            }
        }
    }

    private void OnPaused(bool paused)
    {
        if (paused) SyncPendingChanges();
        else OnFocused(true);
    }

    /// <summary>The game goes on, with or without the keyboard, so its frames must not wait for the disk.</summary>
    private void OnFocused(bool focused) => Task.Run(SyncPendingChanges);

    private static string GetDomainPath(string domain, PersistenceScope scope, string userId) =>
        GetSanitizedDomain(domain) + "/" + GetScopeName(scope, userId);

    private Dictionary<string, byte[]> GetOrInitializeDomain(string domainPath)
    {
        if (!cachedDomains.TryGetValue(domainPath, out Dictionary<string, byte[]> values))
            cachedDomains[domainPath] = values = ReadDomain(domainPath);
        return values;
    }

    /// <summary>
    /// A domain whose file is spoilt starts anew and the file is kept under another name:
    /// otherwise nothing could be read from that domain, or saved in it, ever again.
    /// </summary>
    private Dictionary<string, byte[]> ReadDomain(string domainPath)
    {
        try
        {
            return files.Read(domainPath);
        }
        catch (Exception error) when (DomainFiles.IsDamage(error))
        {
            SetAside(domainPath, error.Message);
            return null;
        }
    }

    private void SetAside(string domainPath, string reason)
    {
        damagedDomains.Add(domainPath);
        Log.Error($"The saved data \"{domainPath}\" is damaged and starts anew. {reason} {files.SetAside(domainPath)}");
    }

    private void ForgetDomain(string domainPath)
    {
        cachedDomains[domainPath] = null;
        UpdatePendingChanges(domainPath);
    }

    private void UpdatePendingChanges(string domainPath)
    {
        if (pendingChanges.Count == 0) WriteAfter(SyncPeriod);
        pendingChanges.Add(domainPath);
    }

    private void WriteAfter(TimeSpan delay) => (writer ??= new(_ => Guard.Call(SyncPendingChanges))).Change(delay, Timeout.InfiniteTimeSpan);

    private void PackPendingChanges()
    {
        using Lock.Scope betweenFrames = MainThread.FrameLock.EnterScope();
        lock (dataLock)
        {
            foreach (string domainPath in pendingChanges) packedChanges[domainPath] = DomainFiles.Pack(cachedDomains[domainPath]);
            pendingChanges.Clear();
        }
    }

    /// <summary>Leaves to the next write what this one could not do. Whatever has changed again by now is newer.</summary>
    private void RetryLater(IReadOnlyCollection<KeyValuePair<string, byte[]>> unwritten, Exception fault)
    {
        string domainPaths = string.Join("\", \"", unwritten.Select(static domain => domain.Key));
        Log.Error($"Could not save \"{domainPaths}\" and will try again within {RetryPeriod.TotalSeconds:0} s: {fault.Message}");
        lock (dataLock)
        {
            foreach ((string domainPath, byte[] payload) in unwritten) packedChanges.TryAdd(domainPath, payload);
            if (pendingChanges.Count == 0) WriteAfter(RetryPeriod);
        }
    }

    /// <summary>The paths of all domains with data. Changes that wait to be written count as made.</summary>
    private HashSet<string> FindDomains()
    {
        lock (dataLock)
        {
            HashSet<string> found = files.FindDomains();
            foreach ((string domainPath, Dictionary<string, byte[]> values) in cachedDomains)
            {
                if (values != null) found.Add(domainPath);
                else found.Remove(domainPath);
            }
            return found;
        }
    }
}
