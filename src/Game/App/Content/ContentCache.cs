using System.Security.Cryptography;
using System.Text.Json;
using Game.Core;

namespace Game.App.Content;

/// <summary>The releases that were downloaded to this device. A file stands under its name only when it is whole.</summary>
internal sealed class ContentCache(string environment)
{
    private readonly SemaphoreSlim turn = new(1);

    public string Folder { get; } = Path.Combine(Application.DataFolder, "_cv_addressables_", environment);

    public bool Has(int version) => File.Exists(PathOf(version));
    public bool Has(ContentBundle bundle) => File.Exists(PathOf(bundle));

    /// <summary>Whether a bundle was here already when the release was opened.</summary>
    public bool IsIn(ReleasedContent release, ContentBundle bundle) => release.Archives.Contains(PathOf(bundle));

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
        Directory.CreateDirectory(Folder);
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

    /// <summary>What is here of a release, if there is one: its own bundles, and the former edition of those that are still to come.</summary>
    public IEnumerable<ContentBundle> FindPresent(ContentCatalog catalog) => (catalog?.Bundles ?? [])
        .Select(bundle => Has(bundle) || bundle.Former == null ? bundle : bundle with { Sha256 = bundle.Former }).Where(Has);

    /// <summary>The files of a release, as far as they are here.</summary>
    public ReleasedContent Open(ContentCatalog catalog) => new(catalog, FindPresent(catalog).Select(PathOf));

    /// <summary>Removes what the disk has changed of a release. False if all is as it arrived.</summary>
    public bool RemoveSpoilt(ContentCatalog catalog)
    {
        ContentBundle[] spoilt = [.. FindPresent(catalog).Where(IsSpoilt)];
        foreach (ContentBundle bundle in spoilt) File.Delete(PathOf(bundle));
        return spoilt.Length > 0;
    }

    /// <summary>Has the catalogue of a version downloaded anew.</summary>
    public void Forget(int version) => File.Delete(PathOf(version));

    private string PathOf(int version) => Path.Combine(Folder, $"catalog_{version}.json");
    private string PathOf(ContentBundle bundle) => Path.Combine(Folder, bundle.Sha256 + ".zip");
}
