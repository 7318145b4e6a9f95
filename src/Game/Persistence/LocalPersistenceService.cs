namespace Game.Persistence;

/// <summary>
/// Keeps every domain that was touched in memory and writes changes to disk a second later, on a worker.
/// Whatever is still unwritten is written when the game pauses or ends.
/// </summary>
[StartHooks]
public class LocalPersistenceService : AbstractPersistenceService
{
    private const string InternalDomain = "kvpersistence";
    private const string VersionKey = "v";

    // Held for as long as files are written, and always taken before dataLock: whoever only needs the data never waits for the disk.
    private static readonly Lock diskLock = new();

    private readonly Lock dataLock = new();
    private readonly DomainFiles files = new(Application.DataFolder);
    // Null stands for a domain without data.
    private readonly Dictionary<string, Dictionary<string, byte[]>> cachedDomains = [];
    private readonly HashSet<string> pendingChanges = [];
    private readonly HashSet<string> failedChanges = [];

    /// <summary>How long the first change waits for others before it is written.</summary>
    public TimeSpan SyncPeriod { get; set; } = TimeSpan.FromSeconds(1);

    /// <summary>How long a domain that could not be written waits for the next attempt.</summary>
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
        if (bytes is not { Length: > 0 }) return defaultValue;
        try
        {
            return DeserializeValue<T>(bytes);
        }
        catch
        {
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

    /// <summary>Writes all changes before it returns. A domain that cannot be written is logged, tried again later, and holds up no other.</summary>
    public void SyncPendingChanges()
    {
        lock (dataLock)
        {
            pendingChanges.UnionWith(failedChanges);
            failedChanges.Clear();
        }
        WritePendingChanges();
    }

    protected virtual byte[] SerializeValue<T>(T value) => StoredValue.Write(value);

    protected virtual T DeserializeValue<T>(byte[] serializedValue) => StoredValue.Read<T>(serializedValue);

    /// <summary>Reads what was saved while the first scene is still being made.</summary>
    [BeforeFirstScene]
    private static void Begin()
    {
        if (PersistenceService.Implementation is LocalPersistenceService local) Task.Run(local.ReadAllDomains);
    }

    private void ReadAllDomains()
    {
        try
        {
            lock (diskLock)
            {
                foreach (string domainPath in files.FindDomains())
                {
                    lock (dataLock) GetOrInitializeDomain(domainPath);
                }
            }
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            // Whoever needs that domain will be told.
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
            Log.Error($"The saved data \"{domainPath}\" is damaged and starts anew. {error.Message} {files.SetAside(domainPath)}");
            return null;
        }
    }

    private void ForgetDomain(string domainPath)
    {
        cachedDomains[domainPath] = null;
        UpdatePendingChanges(domainPath);
    }

    private void UpdatePendingChanges(string domainPath)
    {
        bool isWriteDue = pendingChanges.Count > 0;
        failedChanges.Remove(domainPath);
        pendingChanges.Add(domainPath);
        if (!isWriteDue) Task.Delay(SyncPeriod).ContinueWith(_ => WritePendingChanges(), TaskScheduler.Default);
    }

    private void WritePendingChanges()
    {
        lock (diskLock)
        {
            while (TakePendingChange(out string domainPath, out byte[] payload))
            {
                try
                {
                    files.Write(domainPath, payload);
                }
                catch (Exception error)
                {
                    Log.Error($"Could not save \"{domainPath}\" and will try again in {RetryPeriod.TotalSeconds:0} s: {error.Message}");
                    RetryLater(domainPath);
                }
            }
        }
    }

    private bool TakePendingChange(out string domainPath, out byte[] payload)
    {
        lock (dataLock)
        {
            domainPath = pendingChanges.FirstOrDefault();
            payload = null;
            if (domainPath == null) return false;
            pendingChanges.Remove(domainPath);
            payload = DomainFiles.Pack(cachedDomains[domainPath]);
            return true;
        }
    }

    private void RetryLater(string domainPath)
    {
        lock (dataLock) failedChanges.Add(domainPath);
        Task.Delay(RetryPeriod).ContinueWith(_ =>
        {
            lock (dataLock)
            {
                if (failedChanges.Contains(domainPath)) UpdatePendingChanges(domainPath);
            }
        }, TaskScheduler.Default);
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
