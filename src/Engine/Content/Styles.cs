using Engine.Running;

namespace Engine.Content;

/// <summary>The named sets of fields in content/styles.json, from which a component starts with "style".</summary>
internal static class Styles
{
    private const string File = "styles.json";

    private static readonly PerRun<ContentNode> all = new(Read);

    public static IEnumerable<string> Names => all.Value?.Members.Select(static style => style.Key) ?? [];

    public static ContentNode Find(string name) => all.Value?[name];

    public static void Renew() => all.Value = Read();

    private static ContentNode Read()
    {
        ContentNode styles = null;
        if (ContentFiles.Exists(File)) ContentMistakes.Collect(() => styles = ContentFiles.Parse(File));
        return styles;
    }
}
