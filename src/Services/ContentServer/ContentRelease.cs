using System.IO.Compression;
using System.Security.Cryptography;
using Game.App.Content;

namespace Services.ContentServer;

/// <summary>Publishes new content in the layout that the game asks a server for.</summary>
public static class ContentRelease
{
    /// <summary>Makes a release of the files below some folders, one bundle for each, and announces it as the latest.</summary>
    /// <param name="server">The folder that the server serves.</param>
    /// <param name="build">The build of the program that the release is for.</param>
    /// <param name="version">Has to be another than before.</param>
    /// <param name="bundles">Folders laid out like the program's content, each with the label it is asked for by.</param>
    public static void Publish(string server, int build, int version, params IEnumerable<(string Label, string Folder)> bundles)
    {
        string home = Path.Combine(server, new EnvironmentConfig("", "", "").Platform, build.ToString()), release = Path.Combine(home, version.ToString());
        Directory.CreateDirectory(release);
        ContentCatalog catalog = new([.. bundles.Select(bundle => Pack(bundle.Label, bundle.Folder, release))]);
        File.WriteAllText(Path.Combine(release, $"catalog_{version}.json"), catalog.Write());
        File.WriteAllText(Path.Combine(home, "latest.txt"), version.ToString());
    }

    private static ContentBundle Pack(string label, string folder, string release)
    {
        string file = Path.Combine(release, label + ".zip");
        File.Delete(file);
        ZipFile.CreateFromDirectory(folder, file);
        byte[] packed = File.ReadAllBytes(file);
        return new(label + ".zip", packed.Length, Convert.ToHexStringLower(SHA256.HashData(packed)), [label]);
    }
}
