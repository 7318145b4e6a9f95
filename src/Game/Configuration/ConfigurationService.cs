namespace Game.Configuration;

/// <summary>The game's tuning tables. <c>ConfigurationService.Get&lt;LivesToPlay&gt;()</c> gives one by its class.</summary>
public static class ConfigurationService
{
    private static readonly PerRun<IConfigurationLoader> loader = new();
    private static readonly PerRun<IConfigurationPlugin[]> plugins = new(static () => []);

    public static IConfigurationLoader Loader => loader.Value;
    public static IReadOnlyList<IConfigurationPlugin> Plugins => plugins.Value;

    public static void Setup(IConfigurationLoader installed) => loader.Value = installed;

    /// <summary>The table of that class, or null while no loader is installed. One that cannot be read is empty.</summary>
    public static T Get<T>() where T : class, ITable => loader.Value?.Get<T>();

    public static Task PreloadAllAsync(IProgress<int> progress = null) => loader.Value?.PreloadAllAsync(progress);

    public static void ClearEntireCache() => loader.Value.ClearEntireCache();

    public static void ReplaceValueInTable(Type tableType, object key, string columnName, object value, bool batchMode = false) =>
        loader.Value?.ReplaceValueInTable(tableType, key, columnName, value, batchMode); // a load can outlast its run

    public static void AddPlugin(IConfigurationPlugin plugin) => plugins.Value = [.. plugins.Value, plugin];

    public static void Remove(IConfigurationPlugin plugin)
    {
        List<IConfigurationPlugin> rest = [.. plugins.Value];
        rest.Remove(plugin);
        plugins.Value = [.. rest];
    }
}
