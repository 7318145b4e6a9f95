using System.Text.Json;
using System.Text.Json.Serialization;
using System.Text.RegularExpressions;

namespace Game.App.Content;

/// <summary>What one release of the content adds to the files that ship with the program.</summary>
public sealed record ContentCatalog(IReadOnlyList<ContentBundle> Bundles)
{
    private static readonly JsonSerializerOptions format = new(JsonSerializerDefaults.Web)
    {
        WriteIndented = true,
        DefaultIgnoreCondition = JsonIgnoreCondition.WhenWritingNull,
    };

    [JsonIgnore] public int Version { get; private init; }

    /// <summary>What adds nothing.</summary>
    public static ContentCatalog Empty(int version) => new([]) { Version = version };

    /// <exception cref="JsonException">The text is no catalogue, or names what must not be named.</exception>
    public static ContentCatalog Parse(string json, int version)
    {
        ContentCatalog catalog = JsonSerializer.Deserialize<ContentCatalog>(json, format);
        if (catalog?.Bundles == null) throw new JsonException("A catalogue lists its \"bundles\".");
        foreach (ContentBundle bundle in catalog.Bundles)
            if (bundle is not { IsValid: true }) throw new JsonException($"The catalogue has a bundle that cannot be: {bundle}");
        return catalog with { Version = version };
    }

    public string Write() => JsonSerializer.Serialize(this, format);

    /// <summary>The same release, each of whose bundles has its former edition among these in its place until it has arrived.</summary>
    public ContentCatalog After(IReadOnlyList<ContentBundle> former) => this with
    {
        Bundles = [.. Bundles.Select(bundle => bundle with { Former = former.FirstOrDefault(other => other.Name == bundle.Name)?.Sha256 })],
    };

    /// <summary>The bundles that carry at least one of the labels.</summary>
    public IEnumerable<ContentBundle> Find(IReadOnlyCollection<string> labels) => Bundles.Where(bundle => bundle.Labels.Any(labels.Contains));
}

/// <summary>A ZIP archive of content files.</summary>
/// <param name="Name">Its file name on the server.</param>
/// <param name="Size">In bytes.</param>
/// <param name="Sha256">Of the whole archive, in hexadecimal digits. The device keeps it under this name.</param>
/// <param name="Labels">By these it is asked for.</param>
/// <param name="Former">The hash of an earlier edition that this device has. Whatever the server says of one is replaced.</param>
public sealed partial record ContentBundle(string Name, long Size, string Sha256, string[] Labels, string Former = null)
{
    private const long LargestSize = 1 << 30;

    [JsonIgnore] internal bool IsValid => Name != null && FileName.IsMatch(Name) && Sha256 != null && Hash.IsMatch(Sha256) && Size is > 0 and <= LargestSize && Labels != null;

    [GeneratedRegex(@"^\w[\w.-]*\z", RegexOptions.ECMAScript)]
    private static partial Regex FileName { get; }

    [GeneratedRegex(@"^[0-9a-f]{64}\z")]
    private static partial Regex Hash { get; }
}
