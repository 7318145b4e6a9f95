using Engine.Content;
using Engine.Running;

namespace Engine.Drawing;

/// <summary>The named colours of content/palette.json.</summary>
public static class Palette
{
    private static readonly PerRun<Dictionary<string, Color>> colors = new(Read);
    private static readonly PerRun<List<(string Name, Action<Color> Use)>> followers = new(static () => []);

    /// <summary>A colour by its name, or as "#RRGGBB" or "#RRGGBBAA".</summary>
    public static bool TryGet(string text, out Color color) => Color.TryParse(text, out color) || colors.Value.TryGetValue(text, out color);

    /// <summary>A colour by its name; an unknown one is white and told in the log.</summary>
    public static Color Get(string name)
    {
        if (TryGet(name, out Color color)) return color;
        Log.Error($"The palette has no colour \"{name}\".");
        return Color.White;
    }

    /// <summary>Has an asset, which stands for the whole run, told when new content changes a colour that it names.</summary>
    internal static void Follow(string name, Action<Color> use) => followers.Value.Add((name, use));

    internal static void Renew()
    {
        colors.Value = Read();
        foreach ((string name, Action<Color> use) in followers.Value)
            if (TryGet(name, out Color color)) use(color);
    }

    private static Dictionary<string, Color> Read()
    {
        Dictionary<string, Color> named = [];
        if (!ContentFiles.Exists("palette.json")) return named;
        ContentMistakes.Collect(() =>
        {
            foreach ((string name, ContentNode node) in ContentFiles.Parse("palette.json").Members)
                if (Color.TryParse(node.Text, out Color color)) named[name] = color;
                else ContentMistakes.Add([$"{node.Place}: \"{node.Text}\" is no colour such as #178A80."]);
        });
        return named;
    }
}
