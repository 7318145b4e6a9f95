using System.Buffers;
using System.Buffers.Binary;
using System.Security.Cryptography;
using System.Text;
using System.Text.Unicode;
using Game.Core;
using MessagePack;

namespace Game.Persistence;

/// <summary>
/// One encrypted file for each domain and scope. While a file is replaced, the old one stays beside it as a backup:
/// an interruption at any moment leaves the old or the new content readable.
/// </summary>
internal sealed class DomainFiles(string dataFolder)
{
    public const string RootFolderName = "cv1";
    private const char SaveFileSuffix = 's';
    private const char BackupFileSuffix = 'b';
    private const ushort DataFormatVersion = 1;
    private const int HeaderSize = 6;
    private static readonly byte[] DataFormatVersionPrefix = [0x22, 0x02, 0x20, 0x19];
    private static readonly EnumerationOptions everyFile = new() { RecurseSubdirectories = true, AttributesToSkip = FileAttributes.None };

    public readonly string BasePath = Path.GetFullPath(dataFolder) + "/" + RootFolderName + "/";

    /// <summary>Names the domains whose new files are all whole, for as long as their backups are being deleted.</summary>
    private string WrittenListPath => BasePath + "written";

    /// <summary>The domain's values as one piece of data, or null when there are none.</summary>
    public static byte[] Pack(Dictionary<string, byte[]> values)
    {
        if (values.IsNullOrEmpty()) return null;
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

    /// <summary>Called between the operations on files, where an interruption may strike.</summary>
    internal Action AfterStep { get; set; }

    /// <summary>
    /// Replaces the content of domains by what <see cref="Pack"/> made of it. After an interruption all are old, or all new.
    /// If one of what the player owns cannot be written, this throws, and all keep their old content.
    /// </summary>
    /// <returns>Why each of the others failed that could not be written; it keeps its old content alone.</returns>
    public Dictionary<string, Exception> Write(IReadOnlyDictionary<string, byte[]> payloads)
    {
        Dictionary<string, Exception> faults = [];
        string[] stuck = DropBackups(ReadWrittenList());
        using (payloads.Count > 1 ? KeepRoomForList() : null)
        {
            foreach ((string domainPath, byte[] payload) in payloads.OrderByDescending(static domain => OwnedDomains.Include(domain.Key)))
            {
                try
                {
                    if (stuck.Contains(domainPath)) throw new IOException("Its last backup cannot be deleted.");
                    WriteBesideBackup(domainPath, payload);
                }
                catch (Exception fault) when (!OwnedDomains.Include(domainPath))
                {
                    faults[domainPath] = fault;
                }
            }
        }
        string[] written = [.. payloads.Keys.Except(faults.Keys), .. stuck];
        if (written.Length > 1) WriteList(written);
        DropBackups(written);
        return faults;
    }

    /// <summary>The domain's values, or null when it has none. Changes no file, so it also works where nothing can be written.</summary>
    public Dictionary<string, byte[]> Read(string domainPath)
    {
        string path = GetValidFilePath(domainPath);
        if (!File.Exists(path)) return null;
        byte[] content = File.ReadAllBytes(path);
        bool wasNothing = content.Length == 0 && path == GetBackupFilePath(domainPath);
        return wasNothing ? null : Unpack(Decrypt(domainPath, content));
    }

    /// <summary>Gives a spoilt file a name that nothing here reads, and tells what became of it.</summary>
    public string SetAside(string domainPath)
    {
        string save = GetSaveFilePath(domainPath), aside = $"{save}-damaged-{Clock.UtcNow:yyyyMMdd-HHmmss}.old";
        Exception fault = Try(() =>
        {
            FileSystem.Insist(() => File.Move(GetValidFilePath(domainPath), aside, overwrite: true));
            Delete(save);
        });
        return fault == null ? $"The damaged file is kept as {aside}." : $"The damaged file could not be kept: {fault.Message}";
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

    public static bool IsOutOfReach(Exception error) => error is IOException or UnauthorizedAccessException;

    private static Exception Try(Action action)
    {
        try
        {
            action();
            return null;
        }
        catch (Exception fault) when (IsOutOfReach(fault))
        {
            return fault;
        }
    }

    private void WriteBesideBackup(string domainPath, byte[] payload)
    {
        string save = GetSaveFilePath(domainPath), backup = GetBackupFilePath(domainPath);
        if (!File.Exists(backup))
        {
            if (File.Exists(save))
            {
                FileSystem.Insist(() => File.Move(save, backup, overwrite: true)); // otherwise it may link or copy where it cannot rename
            }
            else if (payload != null)
            {
                CreateFolder(Path.GetDirectoryName(save));
                CreateFile(backup).Dispose();
            }
            AfterStep?.Invoke();
        }
        if (payload == null)
        {
            Delete(save);
            return;
        }
        try
        {
            using FileStream file = CreateFile(save);
            AfterStep?.Invoke();
            file.Write(Encrypt(domainPath, payload));
            file.Flush(flushToDisk: true);
        }
        catch (IOException)
        {
            Try(() => File.Delete(save)); // what a full disk took of it would only fill the disk
            throw;
        }
    }

    /// <summary>Makes the new files of these domains count, if they are not on the list yet.</summary>
    /// <returns>Those whose backup cannot be deleted. They stay on the list, so that it does not count.</returns>
    private string[] DropBackups(string[] domainPaths)
    {
        string[] stuck = [.. domainPaths.Where(path => Try(() => Delete(GetBackupFilePath(path))) != null)];
        if (stuck.Length > 0) WriteList(stuck);
        else Delete(WrittenListPath);
        return stuck;
    }

    private void Delete(string file)
    {
        if (!File.Exists(file)) return;
        AfterStep?.Invoke();
        FileSystem.Insist(() => File.Delete(file));
    }

    /// <summary>Until this file is closed, no other can take the room that the list needs in the end.</summary>
    private FileStream KeepRoomForList()
    {
        CreateFolder(BasePath);
        return CreateFile(BasePath + "room", new() { PreallocationSize = 4096, Options = FileOptions.DeleteOnClose });
    }

    private void WriteList(string[] domainPaths) => FileSystem.WriteWhole(WrittenListPath, string.Join('\n', domainPaths));

    /// <summary>Of a list that is spoilt, only what names a domain counts.</summary>
    private string[] ReadWrittenList() => File.Exists(WrittenListPath) ? [.. FindDomains().Intersect(File.ReadAllLines(WrittenListPath))] : [];

    /// <summary>A backup holds until all files that were written with it are whole.</summary>
    private string GetValidFilePath(string domainPath) => File.Exists(GetBackupFilePath(domainPath)) && !ReadWrittenList().Contains(domainPath)
        ? GetBackupFilePath(domainPath)
        : GetSaveFilePath(domainPath);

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
        for (int left = reader.ReadMapHeader(); left > 0; left--) values[ReadText(ref reader)] = reader.ReadBytes()?.ToArray();
        foreach (byte[] value in values.Values)
        {
            if (value is { Length: > 0 }) CheckValue(value);
        }
        return !reader.End ? throw new FormatException("The file goes on after its last value.") : values.Count > 0 ? values : null;
    }

    /// <summary>A changed bit garbles a whole block of the cipher, which hardly ever leaves a well-formed value.</summary>
    private static void CheckValue(byte[] value)
    {
        MessagePackReader reader = new(value);
        for (long left = 1; left > 0; left--)
        {
            if (reader.NextMessagePackType == MessagePackType.Map) left += 2L * reader.ReadMapHeader();
            else if (reader.NextMessagePackType == MessagePackType.Array) left += reader.ReadArrayHeader();
            else if (reader.NextMessagePackType == MessagePackType.String) ReadText(ref reader);
            else reader.Skip();
        }
        if (!reader.End) throw new FormatException("A value goes on after its end.");
    }

    private static string ReadText(ref MessagePackReader reader) => reader.ReadStringSequence()?.ToArray() is { } text && Utf8.IsValid(text)
        ? Encoding.UTF8.GetString(text)
        : throw new FormatException("A text is garbled.");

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

    private static FileStream CreateFile(string path, FileStreamOptions options = null)
    {
        options ??= new();
        (options.Mode, options.Access, options.Share) = (FileMode.Create, FileAccess.Write, FileShare.None);
        if (!OperatingSystem.IsWindows()) options.UnixCreateMode = UnixFileMode.UserRead | UnixFileMode.UserWrite;
        FileStream file = null;
        FileSystem.Insist(() => file = new FileStream(path, options));
        return file;
    }
}
