using Engine.Objects;
using Engine.Running;

namespace Engine.Content;

/// <summary>All data assets of the content folder, by name.</summary>
public static class Library
{
    private static readonly PerRun<Dictionary<string, List<DataAsset>>> assets = new(static () => []);
    private static readonly PerRun<string> damage = new();
    /// <summary>Files with mistakes. Perhaps they only name what comes later: a release arrives in parts.</summary>
    private static readonly PerRun<HashSet<string>> faulty = new(static () => []);

    /// <summary>Why one of the asset files could not be read at all, or null. Assets hang together: no game runs well without some of them.</summary>
    public static string Damage => damage.Value;

    /// <summary>The asset with this name and type, or null.</summary>
    public static T Get<T>(string name) where T : EngineObject => (T)Find(name, typeof(T));

    internal static EngineObject Find(string name, Type type)
    {
        if (assets.Value.TryGetValue(name, out List<DataAsset> named))
            foreach (DataAsset asset in named)
                if (type.IsInstanceOfType(asset) && asset != null) return asset;
        if (type == typeof(SceneObject) || typeof(Component).IsAssignableFrom(type) || type.IsInterface) return Templates.Find(name, type);
        return null;
    }

    internal static string Explain(string name, Type type)
    {
        if (assets.Value.TryGetValue(name, out List<DataAsset> others)) return $"\"{name}\" is a {others[0].GetType().Name}, not a {type.Name}.";
        return $"There is no {type.Name} \"{name}\"." + Spelling.Hint(name, assets.Value.Keys.Concat(Templates.Names));
    }

    /// <summary>Creates every asset, then fills and links them all. Tells all mistakes at once.</summary>
    internal static void ReadAll() => damage.Value = Read(ContentFiles.List("assets/", ".json"), new(), Create);

    /// <summary>Lets each asset know that all stand.</summary>
    internal static void EnableAll()
    {
        foreach (DataAsset asset in Loaded.All<DataAsset>()) asset.Enable();
    }

    /// <summary>
    /// Reads asset files anew: known assets are filled again where they stand, new ones join them. What has a mistake is told
    /// and stays as it was.
    /// </summary>
    internal static void Renew(IReadOnlySet<string> paths)
    {
        List<DataAsset> created = [];
        string[] files = [.. ContentFiles.List("assets/", ".json").Where(path => paths.Contains(path) || faulty.Value.Contains(path))];
        Read(files, new() { KeepsWhatWorked = true }, (node, reader) =>
        {
            if (FindKnown(node) is { } known) return known;
            DataAsset asset = Create(node, reader);
            if (asset is not null) created.Add(asset);
            return asset;
        });
        foreach (DataAsset asset in created) asset.Enable();
    }

    /// <returns>Why a file could not be read at all, or null.</returns>
    private static string Read(IEnumerable<string> paths, ContentReader reader, Func<ContentNode, ContentReader, DataAsset> findPlace)
    {
        string damage = null;
        List<(DataAsset Asset, ContentNode Node)> read = [];
        foreach (string path in paths)
        {
            string fault = ContentMistakes.Collect(() =>
            {
                ContentNode root = ContentFiles.Make(path, file => ContentNode.Parse(path, file));
                foreach (ContentNode node in root.Kind == NodeKind.List ? root.Items : [root])
                    if (findPlace(node, reader) is { } asset) read.Add((asset, node));
            });
            damage ??= fault;
        }
        foreach ((DataAsset asset, ContentNode node) in read) reader.Fill(asset, node, "type", "name");
        faulty.Value = [.. reader.Mistakes.Select(static mistake => mistake[..mistake.IndexOf(':')])];
        ContentMistakes.Add(reader.Mistakes);
        return damage;
    }

    /// <summary>Fills an asset from a part of another file; fields that it leaves out get their first values. Mistakes in it are told.</summary>
    /// <param name="asset">Whose fields.</param>
    /// <param name="node">What to read.</param>
    /// <param name="mustBeFlawless">Whether a mistake throws a <see cref="ContentException"/> instead, and changes nothing.</param>
    public static void Refill(DataAsset asset, ContentNode node, bool mustBeFlawless)
    {
        object fresh = Activator.CreateInstance(asset.GetType(), true);
        ContentReader reader = new();
        reader.Fill(fresh, node);
        reader.TellMistakes(mustBeFlawless);
        Copier.CopyFields(fresh, asset, null);
    }

    /// <summary>Makes an asset that is written inside another one.</summary>
    internal static DataAsset AddInner(Type type, string name)
    {
        DataAsset asset = DataAsset.CreateSilently(type, name);
        if (name != "") Add(asset);
        return asset;
    }

    private static DataAsset Create(ContentNode node, ContentReader reader)
    {
        string typeName = node["type"]?.Text, name = node["name"]?.Text;
        if (string.IsNullOrEmpty(typeName) || string.IsNullOrEmpty(name))
        {
            reader.Report(node, "An asset needs a \"type\" and a \"name\".");
            return null;
        }
        Type type = TypeRegistry.Find<DataAsset>(typeName);
        if (type == null)
        {
            string nearest = TypeRegistry.Nearest(typeName, typeof(DataAsset));
            reader.Report(node, $"There is no asset type \"{typeName}\"." + (nearest == null ? "" : $" Did you mean \"{nearest}\"?"));
            return null;
        }
        if (assets.Value.TryGetValue(name, out List<DataAsset> named) && named.Exists(other => other.GetType() == type))
        {
            reader.Report(node, $"There already is a {typeName} \"{name}\".");
            return null;
        }
        DataAsset asset = DataAsset.CreateSilently(type, name);
        Add(asset);
        return asset;
    }

    private static DataAsset FindKnown(ContentNode node) =>
        node["name"] is { } name && assets.Value.TryGetValue(name.Text, out List<DataAsset> named)
            ? named.Find(asset => asset.GetType().Name == node["type"]?.Text && asset != null)
            : null;

    private static void Add(DataAsset asset)
    {
        if (!assets.Value.TryGetValue(asset.Name, out List<DataAsset> named)) assets.Value[asset.Name] = named = [];
        named.Add(asset);
    }
}

/// <summary>What is wrong with the content that came with the program. What a release may be to blame for is only logged.</summary>
public static class ContentMistakes
{
    private static readonly PerRun<List<string>> all = new(static () => []);

    public static IReadOnlyList<string> All => all.Value;

    internal static void Add(IEnumerable<string> mistakes)
    {
        foreach (string mistake in mistakes)
        {
            if (!ContentFiles.HasRelease) all.Value.Add(mistake);
            Log.Error(mistake);
        }
    }

    /// <summary>Reads a part of the content. If that part cannot be read at all, the others still can.</summary>
    /// <returns>Why it cannot be read, or null.</returns>
    internal static string Collect(Action read)
    {
        try
        {
            read();
            return null;
        }
        catch (Exception fault) when (fault is ContentException or IOException)
        {
            Add([fault.Message]);
            return fault.Message;
        }
    }
}
