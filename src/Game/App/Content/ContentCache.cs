using System.Security.Cryptography;
using System.Text.Json;
using Game.Core;

namespace Game.App.Content;

/// <summary>The releases that were downloaded to this device. A file stands under its name only when it is whole.</summary>
internal sealed class ContentCache(string environment)
{
    private readonly string folder = Path.Combine(Application.DataFolder, "_cv_addressables_", environment);
    private readonly SemaphoreSlim turn = new(1);

    public bool Has(ContentBundle bundle) => File.Exists(PathOf(bundle));

    /// <summary>The catalogue of a version; nothing if it is not here or cannot be used.</summary>
    public ContentCatalog ReadCatalog(int version)
    {
        try
        {
            return File.Exists(PathOf(version)) ? ContentCatalog.Parse(File.ReadAllText(PathOf(version)), version) : null;
        }
        catch (Exception fault) when (fault is IOException or UnauthorizedAccessException or JsonException)
        {
            Log.Warning($"The downloaded catalogue {version} cannot be used. {fault.Message}");
            return null;
        }
    }

    public void Keep(ContentCatalog catalog) => FileSystem.WriteWhole(PathOf(catalog.Version), catalog.Write());

    /// <summary>Keeps a bundle once all of it has arrived as the catalogue describes it.</summary>
    /// <param name="bundle">What to keep.</param>
    /// <param name="download">Writes the bundle into a stream.</param>
    /// <exception cref="InvalidDataException">Something else arrived.</exception>
    public async Task Keep(ContentBundle bundle, Func<Stream, Task> download)
    {
        await turn.WaitAsync().ConfigureAwait(false);
        try
        {
            if (Has(bundle)) return;
            Directory.CreateDirectory(folder);
            string unfinished = PathOf(bundle) + ".part";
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
