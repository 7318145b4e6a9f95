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

    public static bool Exists(string path) => index.Value.Sources.ContainsKey(path);

    public static byte[] ReadBytes(string path) =>
        index.Value.Sources.TryGetValue(path, out IContentSource source)
            ? source.Read(path)
            : throw new FileNotFoundException($"There is no content file \"{path}\".", path);

    public static string ReadText(string path)
    {
        ReadOnlySpan<byte> bytes = ReadBytes(path);
        if (bytes.StartsWith(Encoding.UTF8.Preamble)) bytes = bytes[3..];
        return Encoding.UTF8.GetString(bytes);
    }

    /// <summary>Reads a file that screens are made of. If a later source has spoilt it, that is logged, and the first source's file stands in.</summary>
    internal static ContentNode Parse(string path)
    {
        Index now = index.Value;
        try
        {
            return ContentNode.Parse(path, ReadBytes(path));
        }
        catch (ContentException fault) when (now.All[0] != now.Sources[path] && now.All[0].Paths.Contains(path))
        {
            Log.Error(fault.Message);
            return ContentNode.Parse(path, now.All[0].Read(path));
        }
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

    public static void Add(IContentSource source) => index.Value = new([.. index.Value.All, source]);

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
        index.Value = new([.. index.Value.All.Where(source => source != former), .. next == null ? ReadOnlySpan<IContentSource>.Empty : [next]]);
        if (changed.Count == 0) return;
        Sounds.Forget(changed);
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
        public readonly Dictionary<string, IContentSource> Sources = [];
        public readonly string[] Sorted;

        public Index(IContentSource[] all)
        {
            All = all;
            foreach (IContentSource source in all)
                foreach (string path in source.Paths) Sources[path] = source;
            Sorted = [.. Sources.Keys.Order(StringComparer.Ordinal)];
        }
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
