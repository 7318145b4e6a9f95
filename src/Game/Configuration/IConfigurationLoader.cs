namespace Game.Configuration;

/// <summary>Owns the loaded tables. Callable from any thread.</summary>
public interface IConfigurationLoader
{
    /// <summary>
    /// The table of that class, loaded now when it isn't yet. One that can't be read is empty. Null for a class that is no configuration table.
    /// </summary>
    T Get<T>() where T : class, ITable;

    /// <summary>
    /// Loads every table. When some can't be read, the others are there nonetheless;
    /// then the task fails and names those that are empty.
    /// </summary>
    Task PreloadAllAsync(IProgress<int> progress);

    void ClearEntireCache();
    bool IsLoaded(Type tableType);

    /// <summary>Overwrites one value of a loaded table. In batch mode the plug-ins aren't told.</summary>
    void ReplaceValueInTable(Type tableType, object key, string columnName, object value, bool batchMode);
}

/// <summary>Follows what happens to the configuration tables.</summary>
public interface IConfigurationPlugin
{
    /// <summary>A table has been loaded. Nobody else can read it before all plug-ins are done with it.</summary>
    void OnProcessedTable(ITable table, TableRuntimeInfo info, IFileReader reader) { }
    void OnTablesCacheClear() { }
    void OnTableDataModified() { }
}
