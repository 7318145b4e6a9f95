/*
 * Starts many writes and a read on one path without awaiting them, to show that they run in the
 * order of the calls and that no path stays registered afterwards.
 */
using Game.Core;
using Xunit;

namespace Game.Tests.Core;

public class FileSystemTests
{
    [Fact]
    public async Task OperationsOnOnePathWaitForEachOther()
    {
        string path = Path.GetTempFileName();
        byte[] last = new byte[10];
        // Each of these is longer than the final ten bytes, so a late write or an uncut remainder
        // would show.
        List<Task> writes = [.. Enumerable.Range(1, 50).Select(i => FileSystem.SafeConcurrentWriteBytesAsync(new byte[i * 1000], path))];
        writes.Add(FileSystem.SafeConcurrentWriteBytesAsync(last, path));
        byte[] read = await FileSystem.SafeConcurrentReadBytesAsync(path);
        await Task.WhenAll(writes);
        Assert.Equal(last, read);
        Assert.Equal(last, File.ReadAllBytes(path));

        File.Delete(path);
        await Assert.ThrowsAsync<FileNotFoundException>(() => FileSystem.SafeConcurrentReadBytesAsync(path));
        Assert.Equal(0, FileSystem.PathsInUse);
    }
}
