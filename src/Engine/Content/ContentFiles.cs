using System.Collections.Concurrent;
using System.Text;
using Engine.Drawing;
using Engine.Running;
using Engine.Sound;

namespace Engine.Content;

/// <summary>A place content files come from: a folder, or an archive.</summary>
public interface IContentSource
{
    /// <summary>The paths of all files, relative, with forward slashes.</summary>
    IEnumerable<string> Paths { get; }
    byte[] Read(string path);
}

/// <summary>
/// All content files by path, whatever source they come from. A source that is added later wins where two have the
/// same path. Every thread may read.
/// </summary>
public static class ContentFiles
{
    private static readonly PerRun<Index> index = new(static () => new Index([.. OwnFolders()]));
    private static readonly PerRun<Action<IReadOnlySet<string>>> replaced = new();

    /// <summary>Raised with the paths that new content has changed, for those who keep what they read of them.</summary>
    public static event Action<IReadOnlySet<string>> Replaced
    {
        add => replaced.Value += value;
        remove => replaced.Value -= value;
    }

    public static bool Exists(string path) => index.Value.Find(path) != null;

    public static byte[] ReadBytes(string path) => Make(path, static file => file);

    public static string ReadText(string path)
    {
        ReadOnlySpan<byte> bytes = ReadBytes(path);
        if (bytes.StartsWith(Encoding.UTF8.Preamble)) bytes = bytes[3..];
        return Encoding.UTF8.GetString(bytes);
    }

    /// <summary>Whether anything but the program's own files is in use.</summary>
    internal static bool HasRelease => index.Value.Release != null;

    /// <summary>Whether a release has brought this file.</summary>
    internal static bool IsReleased(string path) => index.Value is { Release: { } release } now && now.Find(path) == release;

    /// <summary>
    /// Makes something of a file. If a release has spoilt it, that is logged, and the file that came with the program
    /// stands in.
    /// </summary>
    /// <exception cref="ContentException">The release's file cannot be used, and the program has none of that name.</exception>
    public static T Make<T>(string path, Func<byte[], T> make) => Make(path, (file, _) => make(file));

    /// <param name="path">The file.</param>
    /// <param name="make">Is also told whether another file can stand in, so that it need not put up with any mistake.</param>
    public static T Make<T>(string path, Func<byte[], bool, T> make)
    {
        Index now = index.Value;
        while (true)
        {
            IContentSource source = now.Find(path) ?? throw new FileNotFoundException($"There is no content file \"{path}\".", path);
            if (source != now.Release) return make(source.Read(path), false);
            try
            {
                return make(source.Read(path), now.Covered.ContainsKey(path));
            }
            catch (Exception fault)
            {
                if (!PassOver(path, fault.Message)) throw new ContentException($"The new content's {path} cannot be used. {fault.Message}");
            }
        }
    }

    /// <summary>Has the file that came with the program take the place of a release's from now on. False if there is none.</summary>
    public static bool PassOver(string path, string reason)
    {
        Index now = index.Value;
        if (!IsReleased(path) || !now.Covered.ContainsKey(path)) return false;
        now.PassedOver[path] = reason;
        Log.Error($"The new content's {path} cannot be used, so the former one stands in. {reason}");
        return true;
    }

    /// <summary>Reads a record { … }.</summary>
    public static ContentNode Parse(string path) => Make(path, file => ContentNode.Parse(path, file) is { Kind: NodeKind.Record } root
        ? root
        : throw new ContentException($"{path}:1: a record {{ … }} is expected."));

    /// <summary>Reads the program's own file where a release has replaced it. Null if it has not.</summary>
    public static ContentNode ParseFormer(string path)
    {
        ContentNode former = null;
        if (index.Value.Covered.TryGetValue(path, out IContentSource own)) ContentMistakes.Collect(() => former = ContentNode.Parse(path, own.Read(path)));
        return former;
    }

    /// <summary>The files below a folder, in the order of their names.</summary>
    public static IReadOnlyList<string> List(string folder, string ending = "")
    {
        List<string> found = [];
        foreach (string path in index.Value.Sorted)
            if (path.StartsWith(folder, StringComparison.Ordinal) && path.EndsWith(ending, StringComparison.Ordinal)) found.Add(path);
        return found;
    }

    /// <summary>Another object whenever a source was added or removed: what was read before may have changed.</summary>
    public static object Edition => index.Value;

    public static void Add(IContentSource source) => index.Value = new([.. index.Value.All, source], index.Value.Release);

    /// <summary>
    /// Brings new content into the running game, in place of an earlier source or of none. What is loaded from now on is
    /// new. Assets stay who they are and take over the fields that the new texts name; objects in scenes stay as they are.
    /// </summary>
    /// <param name="former">The source that goes, if any.</param>
    /// <param name="next">The source that comes, if any.</param>
    /// <param name="unchanged">Files that are the same in both. What was made from them is left alone.</param>
    public static void Replace(IContentSource former, IContentSource next, IEnumerable<string> unchanged = null)
    {
        HashSet<string> changed = [.. former?.Paths ?? [], .. next?.Paths ?? []];
        changed.ExceptWith(unchanged ?? []);
        IEnumerable<IContentSource> others = index.Value.All.Where(source => source != former);
        index.Value = next == null ? new([.. others]) : new([.. others, next], next);
        if (changed.Count == 0) return;
        Pictures.Renew(changed);
        Sounds.Renew(changed);
        Palette.Renew();
        Styles.Renew();
        Templates.Renew();
        Guard.CallEach(replaced.Value, changed);
        Library.Renew(changed);
    }

    private static IEnumerable<IContentSource> OwnFolders()
    {
        yield return new ContentFolder(Run.Host.ContentFolder);
        if (Run.Host.HasDebugTools) yield return new ContentFolder(Path.Combine(Run.Host.ContentFolder, "debug"));
    }

    private sealed class Index
    {
        public readonly IContentSource[] All;
        public readonly IContentSource Release;
        /// <summary>Where the files are that the release has replaced.</summary>
        public readonly Dictionary<string, IContentSource> Covered = [];
        /// <summary>The release's files that proved useless, and why.</summary>
        public readonly ConcurrentDictionary<string, string> PassedOver = [];
        public readonly string[] Sorted;
        private readonly Dictionary<string, IContentSource> sources = [];

        public Index(IContentSource[] all, IContentSource release = null)
        {
            All = all;
            Release = release;
            foreach (IContentSource source in all)
            {
                foreach (string path in source.Paths)
                {
                    if (source == release && sources.TryGetValue(path, out IContentSource own)) Covered[path] = own;
                    sources[path] = source;
                }
            }
            Sorted = [.. sources.Keys.Order(StringComparer.Ordinal)];
        }

        public IContentSource Find(string path) =>
            sources.TryGetValue(path, out IContentSource source) && source == Release && PassedOver.ContainsKey(path) ? Covered[path] : source;
    }
}

/// <summary>Content that lies in a folder.</summary>
public sealed class ContentFolder(string folder) : IContentSource
{
    public IEnumerable<string> Paths => Directory.Exists(folder)
        ? Directory.EnumerateFiles(folder, "*", SearchOption.AllDirectories).Select(file => file[folder.Length..].Replace('\\', '/').TrimStart('/'))
        : [];

    public byte[] Read(string path) => File.ReadAllBytes(Path.Combine(folder, path));
}
