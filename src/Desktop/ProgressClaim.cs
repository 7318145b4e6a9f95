namespace Desktop;

/// <summary>
/// Lets one program at a time use a folder of progress: two would overwrite what each other save.
/// The second brings the window of the first to the front instead.
/// </summary>
internal sealed class ProgressClaim : IDisposable
{
    private readonly FileStream held;
    private readonly Task<FileSystemWatcher> calls;

    /// <exception cref="StartException">Another program uses the folder.</exception>
    public ProgressClaim(string dataFolder)
    {
        // They lie in the folder itself, so that it makes no difference by which path it is named.
        string file = Path.Combine(dataFolder, ".lock"), call = Path.Combine(dataFolder, ".call");
        try
        {
            Directory.CreateDirectory(dataFolder);
            held = new(file, FileMode.OpenOrCreate, FileAccess.Read, FileShare.None); // the system lets go of it however the program ends
            calls = Task.Run(() => Listen(call));
        }
        catch (IOException) when (held == null && File.Exists(file))
        {
            Call(call);
            throw new StartException("One Old Cue is already running. With --data FOLDER, a second one keeps its own progress.") { IsSeen = true };
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            // Nothing can be written here, so nothing can be overwritten.
        }
    }

    public void Dispose()
    {
        if (calls is { IsCompletedSuccessfully: true }) calls.Result.Dispose();
        held?.Dispose();
    }

    private static void Call(string call)
    {
        try
        {
            File.Delete(call); // every system tells of a new file, but not of an empty one that is written
            File.WriteAllText(call, "");
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            // A third start is calling at the same moment.
        }
    }

    private static FileSystemWatcher Listen(string call)
    {
        FileSystemWatcher watcher = new(Path.GetDirectoryName(call), Path.GetFileName(call)) { EnableRaisingEvents = true };
        watcher.Created += static (_, _) => DesktopHost.Show();
        return watcher;
    }
}
