using Engine.Content;

namespace Game.App.Content;

/// <summary>
/// The versions of the game's content. What ships with the program is always there; newer releases are downloaded from
/// the content server while the player plays, and installed between scenes. The files themselves are read by the engine.
/// </summary>
public static class KVAddressables
{
    private static readonly PerRun<ContentLayer> layer = new();

    /// <summary>Whether the last check found content that is not the game's.</summary>
    public static bool IsNewContentAvailable => Layer.IsNewContentAvailable;

    private static ContentLayer Layer => layer.Value ?? throw new InvalidOperationException("Please Initialize KVAddressables Before Any API Calls");

    /// <summary>Brings back the newest release that this device has and begins to look for newer ones. Gives its version.</summary>
    /// <param name="config">Where they come from.</param>
    /// <param name="labels">The labels of what is downloaded as soon as there is a newer release.</param>
    /// <param name="listener">Is told what happens.</param>
    public static async Task<int> InitializeAsync(EnvironmentConfig config, IReadOnlyCollection<string> labels, IGlobalAddressablesListener listener)
    {
        ContentLayer starting = new(config, labels, listener);
        await starting.Start();
        layer.Value = starting;
        starting.BeginChecks();
        return starting.CurrentVersion;
    }

    /// <summary>Asks the server now. False as well when it cannot be reached.</summary>
    public static Task<bool> IsNewContentAvailableAsync() => Layer.FindNewContent();

    /// <summary>Downloads what the latest release has under the labels, without installing it.</summary>
    public static Task<ContentDownloadOperationResult> DownloadLatestCatalogContentAsync(
        IReadOnlyCollection<string> labels, IProgress<ContentDownloadProgress> progress = null) =>
        Layer.Download(0, labels, progress);

    /// <summary>The same for a release of one's choice. A version below 1 stands for the latest.</summary>
    public static Task<ContentDownloadOperationResult> DownloadCatalogContentAsync(
        int version, IReadOnlyCollection<string> labels, IProgress<ContentDownloadProgress> progress = null) =>
        Layer.Download(version, labels, progress);

    /// <summary>Bytes that the content under a label still has to bring; 0 for what is there.</summary>
    public static long GetDownloadSize(string label) => Layer.GetDownloadSize(label);

    /// <summary>Downloads what the release in use has under a label and makes it available. False when that fails.</summary>
    public static Task<bool> DownloadDependenciesAsync(string label, IProgress<ContentDownloadProgress> progress = null) =>
        layer.Value?.DownloadDependencies(label, progress) ?? Task.FromResult(true); // without a release, all came with the program

    /// <summary>Whether anything can be loaded by a key, or under it as a label.</summary>
    public static bool KeyExists(string key) => GetResourceLocations(key).Count > 0;

    /// <summary>The keys by which that is loaded.</summary>
    /// <param name="type">What it is to be loaded as; nothing for all there is.</param>
    public static IReadOnlyList<string> GetResourceLocations(string key, Type type = null)
    {
        _ = Layer; // nothing is certain before it has begun
        return ContentLoader.FindKeys(key, type);
    }

    /// <summary>The same for those who wait for content anyway.</summary>
    public static Task<IReadOnlyList<string>> LoadResourceLocationsAsync(string key, Type type = null) => Task.FromResult(GetResourceLocations(key, type));

    internal static void Install(ContentCatalog catalog) => Layer.Install(catalog);
}
