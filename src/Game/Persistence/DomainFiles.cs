using System.Buffers;
using System.Buffers.Binary;
using System.Security.Cryptography;
using MessagePack;

namespace Game.Persistence;

/// <summary>
/// One encrypted file for each domain and scope. While a file is replaced, the old one stays beside it as a backup:
/// an interruption at any moment leaves the old or the new content readable.
/// </summary>
internal sealed class DomainFiles(string dataFolder)
{
    private const string RootFolderName = "cv1";
    private const char SaveFileSuffix = 's';
    private const char BackupFileSuffix = 'b';
    private const ushort DataFormatVersion = 1;
    private const int HeaderSize = 6;
    private static readonly byte[] DataFormatVersionPrefix = [0x22, 0x02, 0x20, 0x19];
    private static readonly EnumerationOptions everyFile = new() { RecurseSubdirectories = true, AttributesToSkip = FileAttributes.None };

    public readonly string BasePath = Path.GetFullPath(dataFolder) + "/" + RootFolderName + "/";

    /// <summary>The domain's values as one piece of data, or null when there are none.</summary>
    public static byte[] Pack(Dictionary<string, byte[]> values)
    {
        if (values is not { Count: > 0 }) return null;
        ArrayBufferWriter<byte> payload = new();
        MessagePackWriter writer = new(payload);
        writer.WriteMapHeader(values.Count);
        foreach ((string key, byte[] value) in values)
        {
            writer.Write(key);
            writer.Write(value);
        }
        writer.Flush();
        return payload.WrittenSpan.ToArray();
    }

    /// <summary>Replaces the domain's content by what <see cref="Pack"/> made of it. Nothing deletes its files.</summary>
    public void Write(string domainPath, byte[] payload)
    {
        foreach (string _ in WriteInSteps(domainPath, payload)) { }
    }

    /// <summary>Yields between the operations on files, where an interruption may strike.</summary>
    internal IEnumerable<string> WriteInSteps(string domainPath, byte[] payload)
    {
        string save = GetSaveFilePath(domainPath);
        string backup = GetBackupFilePath(domainPath);
        if (payload == null)
        {
            if (!Directory.Exists(Path.GetDirectoryName(save))) yield break;
            File.Delete(save);
            yield return "deleted the save file";
            File.Delete(backup);
            yield break;
        }

        byte[] content = Encrypt(domainPath, payload);
        if (!File.Exists(backup))
        {
            if (File.Exists(save))
            {
                File.Move(save, backup);
            }
            else
            {
                CreateFolder(Path.GetDirectoryName(save));
                yield return "created the folder";
                CreateFile(backup).Dispose();
            }
            yield return "made the backup";
        }
        using (FileStream file = CreateFile(save))
        {
            yield return "created the save file";
            file.Write(content, 0, content.Length / 2);
            yield return "wrote half of it";
            file.Write(content, content.Length / 2, content.Length - content.Length / 2);
            file.Flush(flushToDisk: true);
        }
        yield return "wrote all of it";
        File.Delete(backup);
    }

    /// <summary>The domain's values, or null when it has none. Restores the backup of an interrupted write first.</summary>
    public Dictionary<string, byte[]> Read(string domainPath)
    {
        string save = GetSaveFilePath(domainPath);
        string backup = GetBackupFilePath(domainPath);
        if (File.Exists(backup)) File.Move(backup, save, overwrite: true);
        else if (!File.Exists(save)) return null;

        byte[] content = File.ReadAllBytes(save);
        if (content.Length == 0)
        {
            File.Delete(save);
            return null;
        }
        return Unpack(Decrypt(domainPath, content));
    }

    /// <summary>Gives a spoilt file a name that nothing here reads, and tells what became of it.</summary>
    public string SetAside(string domainPath)
    {
        string save = GetSaveFilePath(domainPath);
        string aside = $"{save}-damaged-{Clock.UtcNow:yyyyMMdd-HHmmss}.old";
        try
        {
            File.Move(save, aside, overwrite: true);
            return $"The damaged file is kept as {aside}.";
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            return $"The damaged file could not be kept: {error.Message}";
        }
    }

    /// <summary>The paths of all domains that have a file.</summary>
    public HashSet<string> FindDomains()
    {
        HashSet<string> found = [];
        if (!Directory.Exists(BasePath)) return found;
        foreach (string file in Directory.EnumerateFiles(BasePath, "*", everyFile))
        {
            string path = Path.GetRelativePath(BasePath, file).Replace(Path.DirectorySeparatorChar, '/');
            if (path[^1] is SaveFileSuffix or BackupFileSuffix && path.Contains('/')) found.Add(path[..^1]);
        }
        return found;
    }

    /// <summary>Whether an error of <see cref="Read"/> means that the file's content is spoilt, not that it is out of reach.</summary>
    public static bool IsDamage(Exception error) =>
        error is FormatException or CryptographicException or MessagePackSerializationException or EndOfStreamException or OverflowException;

    private static byte[] Encrypt(string domainPath, byte[] payload)
    {
        byte[] encrypted = DomainCipher.Encrypt(payload, domainPath);
        byte[] content = new byte[HeaderSize + encrypted.Length];
        DataFormatVersionPrefix.CopyTo(content, 0);
        BinaryPrimitives.WriteUInt16LittleEndian(content.AsSpan(4), DataFormatVersion);
        encrypted.CopyTo(content, HeaderSize);
        return content;
    }

    private static byte[] Decrypt(string domainPath, byte[] content)
    {
        if (!content.AsSpan().StartsWith(DataFormatVersionPrefix)) throw new FormatException("Failed to read format version from save file.");
        if (content.Length < HeaderSize) throw new EndOfStreamException($"The save file of {domainPath} ends within its header.");
        if (BinaryPrimitives.ReadUInt16LittleEndian(content.AsSpan(4)) != DataFormatVersion)
            Log.Error("Data version does not match current kvpersistence version!");

        try
        {
            return DomainCipher.Decrypt(content.AsSpan(HeaderSize), domainPath);
        }
        catch
        {
            Log.Error("Failed to decrypt " + domainPath);
            throw;
        }
    }

    private static Dictionary<string, byte[]> Unpack(byte[] payload)
    {
        Dictionary<string, byte[]> values = [];
        MessagePackReader reader = new(payload);
        for (int left = reader.ReadMapHeader(); left > 0; left--) values[reader.ReadString() ?? ""] = reader.ReadBytes()?.ToArray();
        return values.Count > 0 ? values : null;
    }

    private string GetSaveFilePath(string domainPath) => GetFilePath(domainPath, SaveFileSuffix);

    private string GetBackupFilePath(string domainPath) => GetFilePath(domainPath, BackupFileSuffix);

    private string GetFilePath(string domainPath, char suffix)
    {
        string path = BasePath + domainPath + suffix;
        string root = Path.GetFullPath(BasePath);
        return Path.GetFullPath(path).StartsWith(root, StringComparison.Ordinal)
            ? path
            : throw new ArgumentException($"\"{domainPath}\" leads out of the folder of saved data.", nameof(domainPath));
    }

    // Whoever can read these files can decrypt them, so only the player may.

    private static void CreateFolder(string path)
    {
        if (OperatingSystem.IsWindows()) Directory.CreateDirectory(path);
        else Directory.CreateDirectory(path, UnixFileMode.UserRead | UnixFileMode.UserWrite | UnixFileMode.UserExecute);
    }

    private static FileStream CreateFile(string path)
    {
        FileStreamOptions options = new() { Mode = FileMode.Create, Access = FileAccess.Write, Share = FileShare.None };
        if (!OperatingSystem.IsWindows()) options.UnixCreateMode = UnixFileMode.UserRead | UnixFileMode.UserWrite;
        return new FileStream(path, options);
    }
}
