namespace Engine.Content;

/// <summary>Names under which content belongs together, from content/labels.json: { "label": ["key", …] }.</summary>
internal static class ContentLabels
{
    private const string Path = "labels.json";

    /// <summary>The keys under a label, as they are listed; none if nobody listed any.</summary>
    public static IReadOnlyList<string> Find(string label)
    {
        if (!ContentFiles.Exists(Path)) return [];
        ContentNode keys = null;
        ContentMistakes.Collect(() => keys = ContentFiles.Parse(Path)[label]);
        return keys == null ? [] : [.. keys.Items.Select(static key => key.Text)];
    }
}
