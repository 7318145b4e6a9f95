namespace Game.Core;

/// <summary>What the game knows of the device. Callable from every thread.</summary>
public static class DeviceInfo
{
    private static readonly PerRun<string> uniqueId = new(ReadUniqueId);
    private static readonly PerRun<bool> isNetworkReachable = new(static () => true);

    /// <summary>Drawn by chance, once for each folder of progress.</summary>
    public static string UniqueId => uniqueId.Value;

    /// <summary>The kind of device for which tables and servers are asked.</summary>
    public static string Platform => Application.Setting("Device", "platform") ?? "Android";

    public static bool IsNetworkReachable { get => isNetworkReachable.Value; set => isNetworkReachable.Value = value; }

    /// <summary>The player's language and region, such as "en-US".</summary>
    public static string GetSystemLanguage() => Application.Locale.Replace('_', '-');

    private static string ReadUniqueId()
    {
        string path = Path.Combine(Application.DataFolder, "device-id"), drawn = Guid.NewGuid().ToString("N");
        try
        {
            if (File.Exists(path) && Guid.TryParse(File.ReadAllText(path), out Guid kept)) return kept.ToString("N");
            FileSystem.WriteWhole(path, drawn);
        }
        catch (Exception fault) when (fault is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"The device's id cannot be kept, and holds for this run only: {fault.Message}");
        }
        return drawn;
    }
}
