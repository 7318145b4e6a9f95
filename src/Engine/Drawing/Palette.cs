using Engine.Content;
using Engine.Running;

namespace Engine.Drawing;

/// <summary>The named colours of content/palette.json.</summary>
public static class Palette
{
    private static readonly PerRun<Dictionary<string, Color>> colors = new(Read);

    /// <summary>A colour by its name, or as "#RRGGBB" or "#RRGGBBAA".</summary>
    public static bool TryGet(string text, out Color color) => Color.TryParse(text, out color) || colors.Value.TryGetValue(text, out color);

    /// <summary>A colour by its name; an unknown one is white and told in the log.</summary>
    public static Color Get(string name)
    {
        if (TryGet(name, out Color color)) return color;
        Log.Error($"The palette has no colour \"{name}\".");
        return Color.White;
    }

    internal static void Renew() => colors.Value = Read();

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
