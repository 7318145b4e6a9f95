using System.IO.Compression;
using System.Security.Cryptography;
using Game.App.Content;

namespace Services.ContentServer;

/// <summary>Publishes new content in the layout that the game asks a server for.</summary>
public static class ContentRelease
{
    private const string Latest = "latest.txt";

    /// <summary>Makes a release of the files below some folders, one bundle for each, and announces it as the latest.</summary>
    /// <param name="server">The folder that the server serves.</param>
    /// <param name="build">The build of the program that the release is for.</param>
    /// <param name="version">Has to be another than before.</param>
    /// <param name="bundles">Folders laid out like the program's content, each with the label it is asked for by.</param>
    public static void Publish(string server, int build, int version, params IEnumerable<(string Label, string Folder)> bundles)
    {
        string release = Path.Combine(HomeOf(server, build), version.ToString());
        Directory.CreateDirectory(release);
        ContentCatalog catalog = new([.. bundles.Select(bundle => Pack(bundle.Label, bundle.Folder, release))]);
        File.WriteAllText(Path.Combine(release, $"catalog_{version}.json"), catalog.Write());
        File.WriteAllText(Path.Combine(HomeOf(server, build), Latest), version.ToString());
    }

    /// <summary>The version announced last. Before the first release it is that of the content that ships with the program.</summary>
    public static int FindLatest(string server, int build)
    {
        string latest = Path.Combine(HomeOf(server, build), Latest);
        return File.Exists(latest) ? int.Parse(File.ReadAllText(latest)) : 1;
    }

    private static string HomeOf(string server, int build) => Path.Combine(server, EnvironmentConfig.Platform, build.ToString());

    private static ContentBundle Pack(string label, string folder, string release)
    {
        string file = Path.Combine(release, label + ".zip");
        File.Delete(file);
        ZipFile.CreateFromDirectory(folder, file);
        byte[] packed = File.ReadAllBytes(file);
        return new(label + ".zip", packed.Length, Convert.ToHexStringLower(SHA256.HashData(packed)), [label]);
    }
}
