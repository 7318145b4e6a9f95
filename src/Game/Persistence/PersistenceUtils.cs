namespace Game.Persistence;

/// <summary>Empties the game's own folders, for the debug tools.</summary>
public static class PersistenceUtils
{
    /// <summary>Deletes all progress on disk, and downloaded content with it. What a running store holds in memory stays.</summary>
    public static void CleanPersistentData() => EmptyOwnDirectory(Application.DataFolder);

    /// <summary>Deletes what can be made again.</summary>
    public static void CleanCachedData() => EmptyOwnDirectory(Application.CacheFolder);

    /// <summary>Deletes all that a folder holds. One that does not exist is empty already.</summary>
    public static void EmptyDirectory(string path)
    {
        if (!Directory.Exists(path)) return;
        foreach (string folder in Directory.GetDirectories(path)) Directory.Delete(folder, recursive: true);
        foreach (string file in Directory.GetFiles(path)) File.Delete(file);
    }

    private static void EmptyOwnDirectory(string path)
    {
        if (IsShared(path)) throw new InvalidOperationException($"\"{path}\" holds more than this game's data, so it is not emptied.");
        EmptyDirectory(path);
    }

    /// <summary>Whether the folder is, or contains, one that the system keeps for all programs.</summary>
    internal static bool IsShared(string path)
    {
        string own = AsFolder(Path.GetFullPath(path));
        return Enum.GetValues<Environment.SpecialFolder>()
            .Select(static folder => Environment.GetFolderPath(folder, Environment.SpecialFolderOption.DoNotVerify))
            .Append(Path.GetTempPath())
            .Append(AppContext.BaseDirectory)
            .Any(shared => shared != "" && AsFolder(shared).StartsWith(own, StringComparison.OrdinalIgnoreCase));
    }

    private static string AsFolder(string path) => Path.EndsInDirectorySeparator(path) ? path : path + Path.DirectorySeparatorChar;
}
