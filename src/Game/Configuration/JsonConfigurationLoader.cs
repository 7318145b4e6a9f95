using Game.Core;

namespace Game.Configuration;

/// <summary>Loads tables from JSON files: all at once at the start, or a single one when somebody asks for it first.</summary>
public sealed class JsonConfigurationLoader(IFileReader reader) : IConfigurationLoader
{
    private static readonly TimeSpan longestWait = TimeSpan.FromSeconds(10);

    private readonly Dictionary<Type, ITable> tables = [];
    private readonly Dictionary<Type, TableLoad> loads = [];
    private readonly Lock gate = new(); // Plug-ins run inside it and may call back.

    public T Get<T>() where T : class, ITable
    {
        TableLoad load;
        bool isOurs;
        lock (gate)
        {
            if (tables.TryGetValue(typeof(T), out ITable table)) return (T)table;
            if (!TableRuntimeInfo.IsTable(typeof(T))) return null;
            load = Claim(typeof(T), out isOurs);
        }
        if (isOurs)
        {
            // The main thread may be the one that waits here, so nothing that a reader awaits may come back to it.
            using (NoSynchronizationContextScope.Enter()) load.Read(reader);
            Publish([load]);
        }
        return Task.WaitAny([load.Published], longestWait) == 0 ? (T)load.Published.GetAwaiter().GetResult() : null;
    }

    public Task PreloadAllAsync(IProgress<int> progress) =>
        PreloadAsync(false, TableRuntimeInfo.AllTables, progress);

    /// <summary>Loads those of the tables that aren't yet, and the tables they refer to when that is wanted.</summary>
    public async Task PreloadAsync(bool loadDependencies, IEnumerable<Type> tableTypes, IProgress<int> progress)
    {
        List<TableLoad> ours = [], others = [];
        lock (gate)
        {
            foreach (Type tableType in tableTypes)
            {
                Add(tableType);
                if (!loadDependencies) continue;
                foreach (Type dependency in TableRuntimeInfo.GetTableRuntimeFromType(tableType).GetTableDependencies()) Add(dependency);
            }
        }
        var steps = new Steps(ours.Count + others.Count, progress);

        await Task.WhenAll(ours.Select(load => Task.Run(() =>
        {
            load.Read(reader);
            steps.Advance();
        }))).ConfigureAwait(false);
        Publish(ours);

        foreach (TableLoad load in others)
        {
            await load.Published.ConfigureAwait(false);
            steps.Advance();
        }
        ThrowIfAnyFailed([.. ours, .. others]);

        void Add(Type tableType)
        {
            if (tables.ContainsKey(tableType)) return;
            TableLoad load = Claim(tableType, out bool isOurs);
            if (isOurs) ours.Add(load);
            else if (!ours.Contains(load)) others.Add(load);
        }
    }

    public void ClearEntireCache()
    {
        lock (gate)
        {
            tables.Clear();
            foreach (IConfigurationPlugin plugin in ConfigurationService.Plugins) plugin.OnTablesCacheClear();
        }
    }

    public bool IsLoaded(Type tableType)
    {
        lock (gate) return tables.ContainsKey(tableType);
    }

    public void ReplaceValueInTable(Type tableType, object key, string columnName, object value, bool batchMode)
    {
        lock (gate)
        {
            if (tables.TryGetValue(tableType, out ITable table)) table.ReplaceValue(key, columnName, value);
        }
        if (batchMode) return;
        foreach (IConfigurationPlugin plugin in ConfigurationService.Plugins) plugin.OnTableDataModified();
    }

    /// <summary>The load of a table under way, or a new one that is the caller's to carry out.</summary>
    private TableLoad Claim(Type tableType, out bool isOurs)
    {
        isOurs = false;
        if (loads.TryGetValue(tableType, out TableLoad load)) return load;
        isOurs = true;
        return loads[tableType] = new TableLoad(tableType);
    }

    /// <summary>Makes tables known that have been read. One that could not be is known as empty, until the cache is cleared.</summary>
    private void Publish(IReadOnlyList<TableLoad> read)
    {
        lock (gate)
        {
            foreach (TableLoad load in read)
            {
                loads.Remove(load.TableType);
                tables[load.TableType] = load.Table;
            }
            foreach (TableLoad load in read)
            {
                if (load.Fault == null) load.Process(ConfigurationService.Plugins, reader);
            }
        }
        foreach (TableLoad load in read) load.Finish();
    }

    private static void ThrowIfAnyFailed(IReadOnlyList<TableLoad> loads)
    {
        List<TableLoad> failed = [.. loads.Where(load => load.Fault != null)];
        if (failed.Count == 0) return;
        string names = string.Join(", ", failed.Select(load => load.TableType.Name));
        throw new AggregateException($"Faulty configuration tables: {names}.", failed.Select(load => load.Fault));
    }

    /// <summary>Reports progress in percent. Every table counts the same whole number, so the last report may stay below 100.</summary>
    private sealed class Steps(int count, IProgress<int> progress)
    {
        private readonly int share = (int)Math.Round(100.0 / count);
        private int percent;

        public void Advance() => progress?.Report(Math.Min(100, Interlocked.Add(ref percent, share)));
    }
}
