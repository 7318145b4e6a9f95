using System.IO.Compression;
using Engine.Content;
using Game.Core;

namespace Game.App.Content;

/// <summary>The files of a release, inside its downloaded bundles. They are read where they are and never unpacked to disk.</summary>
internal sealed class ReleasedContent : IContentSource
{
    /// <summary>In bytes; a long piece of recorded music fits.</summary>
    private const int LargestFile = 64 << 20;

    private readonly Dictionary<string, string> bundles = [];

    public ReleasedContent(ContentCatalog catalog, IEnumerable<string> archives)
    {
        Catalog = catalog;
        Archives = [.. archives];
        foreach (string bundle in Archives)
        {
            using ZipArchive archive = ZipFile.OpenRead(bundle);
            foreach (ZipArchiveEntry file in archive.Entries)
                if (file.Name != "") bundles[file.FullName] = bundle;
        }
    }

    public ContentCatalog Catalog { get; }
    /// <summary>The bundles that were here when it was opened, also those that add nothing.</summary>
    public IReadOnlyList<string> Archives { get; }
    public IEnumerable<string> Paths => bundles.Keys;

    /// <summary>The files that come from the very same bundle in both.</summary>
    public IEnumerable<string> SharedWith(ReleasedContent other) => bundles.Intersect(other.bundles).Select(static file => file.Key);

    public byte[] Read(string path)
    {
        using ZipArchive archive = ZipFile.OpenRead(bundles[path]);
        using Stream file = archive.GetEntry(path).Open();
        return file.ReadAtMost(LargestFile);
    }
}
