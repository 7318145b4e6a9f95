namespace Game.Persistence;

/// <summary>Deletes what the game has stored, for the debug tools.</summary>
public static class PersistenceUtils
{
    /// <summary>All that the game puts into its data folder. The player chooses that folder, and may keep other things in it.</summary>
    private static readonly string[] ownEntries = [DomainFiles.RootFolderName, "_cv_addressables_", "pictureCache", "Tallyon.data*", "device-id*"];

    /// <summary>Deletes all progress on disk, and downloaded content with it. What a running store holds in memory stays.</summary>
    public static void CleanPersistentData()
    {
        foreach (string entry in ownEntries) EmptyDirectory(Application.DataFolder, entry);
    }

    /// <summary>Deletes what can be made again.</summary>
    public static void CleanCachedData() => EmptyDirectory(Application.CacheFolder);

    /// <summary>Deletes all in a folder that fits a pattern. One that does not exist is empty already.</summary>
    public static void EmptyDirectory(string path, string pattern = "*")
    {
        if (!Directory.Exists(path)) return;
        foreach (string folder in Directory.GetDirectories(path, pattern)) Directory.Delete(folder, recursive: true);
        foreach (string file in Directory.GetFiles(path, pattern)) File.Delete(file);
    }
}
