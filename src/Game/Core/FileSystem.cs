using System.Text;

namespace Game.Core;

/// <summary>Reads and writes whole files, one operation at a time for each path.</summary>
public static class FileSystem
{
    // Files belong to the process, not to one run of the game, and so do their locks.
    private static readonly Dictionary<string, SemaphoreSlimWrapper> IOTasks = [];
    private static readonly Lock IOTasksAccessLock = new();

    internal static int PathsInUse
    {
        get { lock (IOTasksAccessLock) return IOTasks.Count; }
    }

    /// <summary>Whether a name from outside can be that of a file without leading to another folder.</summary>
    public static bool IsPlainName(string name) =>
        name is { Length: > 0 } and not "." && Encoding.UTF8.GetByteCount(name) <= 200
        && !name.Contains("..") && name.IndexOfAny(['/', '\\', .. Path.GetInvalidFileNameChars()]) < 0;

    /// <summary>Makes the file, and its folder if need be, hold the text. A kill leaves the old text or the new one.</summary>
    public static void WriteWhole(string filePath, string text)
    {
        string draft = $"{filePath}.{Environment.ProcessId}-{Environment.CurrentManagedThreadId}.tmp";
        Directory.CreateDirectory(Path.GetDirectoryName(filePath));
        try
        {
            File.WriteAllText(draft, text);
            Insist(() => File.Move(draft, filePath, overwrite: true));
        }
        finally
        {
            File.Delete(draft); // what a full disk took of it would only fill the disk
        }
    }

    /// <summary>Repeats for a moment what the system refuses. A virus scanner or a backup mostly holds a file no longer.</summary>
    public static void Insist(Action operation)
    {
        for (int triesLeft = 4; ; triesLeft--)
        {
            try
            {
                operation();
                return;
            }
            catch (Exception fault) when (triesLeft > 1 && fault is IOException or UnauthorizedAccessException)
            {
                Thread.Sleep(50);
            }
        }
    }

    /// <summary>Makes the file hold exactly <paramref name="data"/>.</summary>
    public static async Task SafeConcurrentWriteBytesAsync(byte[] data, string filePath)
    {
        await AwaitForOtherIOTask(filePath).ConfigureAwait(false);
        try
        {
            await File.WriteAllBytesAsync(filePath, data).ConfigureAwait(false);
        }
        finally
        {
            ReleaseIOTaskLocks(filePath);
        }
    }

    public static async Task<byte[]> SafeConcurrentReadBytesAsync(string filePath)
    {
        await AwaitForOtherIOTask(filePath).ConfigureAwait(false);
        try
        {
            return await File.ReadAllBytesAsync(filePath).ConfigureAwait(false);
        }
        finally
        {
            ReleaseIOTaskLocks(filePath);
        }
    }

    private static async Task AwaitForOtherIOTask(string filePath)
    {
        SemaphoreSlimWrapper path;
        lock (IOTasksAccessLock)
        {
            if (!IOTasks.TryGetValue(filePath, out path))
            {
                path = new SemaphoreSlimWrapper();
                path.Semaphore.Wait();
                IOTasks.Add(filePath, path);
                return;
            }
            path.ThreadsWaiting++;
        }
        await path.Semaphore.WaitAsync().ConfigureAwait(false);
        lock (IOTasksAccessLock) path.ThreadsWaiting--;
    }

    private static void ReleaseIOTaskLocks(string filePath)
    {
        SemaphoreSlimWrapper path;
        lock (IOTasksAccessLock)
        {
            path = IOTasks[filePath];
            if (path.ThreadsWaiting == 0) IOTasks.Remove(filePath);
        }
        path.Semaphore.Release();
    }

    private sealed class SemaphoreSlimWrapper
    {
        public readonly SemaphoreSlim Semaphore = new(1, 1);
        public int ThreadsWaiting;
    }
}
