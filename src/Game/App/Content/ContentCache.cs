using System.Globalization;
using System.Security.Cryptography;
using System.Text.Json;
using Game.Core;

namespace Game.App.Content;

/// <summary>The releases that were downloaded to this device. A file stands under its name only when it is whole.</summary>
internal sealed class ContentCache(string environment)
{
    private readonly string folder = Path.Combine(Application.DataFolder, "_cv_addressables_", environment);
    private readonly SemaphoreSlim turn = new(1);

    private string PathOfNewest => Path.Combine(folder, "newest.txt");

    /// <summary>The version that arrived last, with which the next start begins; nothing if that was never noted.</summary>
    public int? ReadNewest() =>
        File.Exists(PathOfNewest) && int.TryParse(File.ReadAllText(PathOfNewest), NumberStyles.None, CultureInfo.InvariantCulture, out int version) ? version : null;

    public void KeepNewest(int version) => FileSystem.WriteWhole(PathOfNewest, version.ToString(CultureInfo.InvariantCulture));

    /// <summary>Has a version downloaded anew, its catalogue included.</summary>
    public void Forget(int version)
    {
        File.Delete(PathOfNewest);
        File.Delete(PathOf(version));
    }

    public ReleaseTrial TrialOf(int version) => new(Path.Combine(folder, $"trial_{version}"));

    public bool Has(ContentBundle bundle) => File.Exists(PathOf(bundle));

    /// <summary>Whether the disk has changed a bundle since it arrived.</summary>
    public bool IsSpoilt(ContentBundle bundle)
    {
        if (!Has(bundle)) return false;
        using FileStream file = File.OpenRead(PathOf(bundle));
        return Convert.ToHexStringLower(SHA256.HashData(file)) != bundle.Sha256;
    }

    /// <summary>The catalogue of a version; nothing if it is not here or cannot be used.</summary>
    public ContentCatalog ReadCatalog(int version)
    {
        try
        {
            return File.Exists(PathOf(version)) ? ContentCatalog.Parse(File.ReadAllText(PathOf(version)), version) : null;
        }
        catch (Exception fault) when (fault is IOException or UnauthorizedAccessException or JsonException)
        {
            Log.Error($"The downloaded catalogue {version} cannot be used. {fault.Message}");
            return null;
        }
    }

    public void Keep(ContentCatalog catalog)
    {
        string path = PathOf(catalog.Version), text = catalog.Write();
        if (!File.Exists(path) || File.ReadAllText(path) != text) FileSystem.WriteWhole(path, text);
    }

    /// <summary>Keeps a bundle once all of it has arrived as the catalogue describes it.</summary>
    /// <param name="bundle">What to keep.</param>
    /// <param name="download">Writes the bundle into a stream.</param>
    /// <param name="anew">Whether to replace it if it is there already.</param>
    /// <exception cref="InvalidDataException">Something else arrived.</exception>
    public async Task Keep(ContentBundle bundle, Func<Stream, Task> download, bool anew)
    {
        Directory.CreateDirectory(folder);
        await turn.WaitAsync().ConfigureAwait(false);
        string unfinished = PathOf(bundle) + ".part";
        try
        {
            if (!anew && Has(bundle)) return;
            await using (FileStream file = new(unfinished, FileMode.Create, FileAccess.ReadWrite))
            {
                await download(file).ConfigureAwait(false);
                file.Position = 0;
                string hash = Convert.ToHexStringLower(await SHA256.HashDataAsync(file).ConfigureAwait(false));
                if (hash != bundle.Sha256) throw new InvalidDataException($"{bundle.Name} arrived damaged.");
            }
            File.Move(unfinished, PathOf(bundle), true);
        }
        finally
        {
            File.Delete(unfinished); // on a full disk it would be in the way of all else
            turn.Release();
        }
    }

    /// <summary>Removes the bundles of a release that cannot be used, so that they are downloaded anew.</summary>
    public void Remove(ContentCatalog catalog)
    {
        foreach (ContentBundle bundle in catalog.Bundles) File.Delete(PathOf(bundle));
    }

    /// <summary>The files of a release, as far as they are here.</summary>
    public ReleasedContent Open(ContentCatalog catalog) => new([.. catalog.Bundles.Where(Has).Select(PathOf)]);

    private string PathOf(int version) => Path.Combine(folder, $"catalog_{version}.json");
    private string PathOf(ContentBundle bundle) => Path.Combine(folder, bundle.Sha256 + ".zip");
}
