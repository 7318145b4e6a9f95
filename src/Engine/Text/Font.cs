using Engine.Objects;
using Engine.Running;
using SkiaSharp;

namespace Engine.Text;

/// <summary>A family of typefaces of several weights, with the fonts that step in for characters it lacks.</summary>
public sealed class Font : EngineObject
{
    private const int Regular = 400;
    private const string DefaultName = "Roboto";

    private static readonly PerRun<Dictionary<string, Font>> shipped = new(LoadShipped);

    private readonly SortedList<int, Lazy<SKTypeface>> upright = [], italic = [];

    private Font(string name) => Name = name;

    private Font(string name, SKTypeface first) : this(name) => upright.Add(first.FontWeight, new(first));

    /// <summary>The font of every text that names no other.</summary>
    public static Font Default => Get(DefaultName);

    /// <summary>Asked in order for characters that this font lacks, before the fonts of the machine.</summary>
    public List<Font> Fallbacks { get; } = [];

    /// <summary>Finds a font that comes with the game. A missing one gives the default and a line in the log.</summary>
    public static Font Get(string name)
    {
        if (shipped.Value.TryGetValue(name, out Font font)) return font;
        Log.Error($"There is no font \"{name}\". Fonts that come with the game: {string.Join(", ", shipped.Value.Keys)}.");
        return shipped.Value[name] = shipped.Value[DefaultName];
    }

    /// <summary>
    /// Loads a font file, with the other weights of its family that lie beside it. Returns null and logs a line if it holds no font.
    /// </summary>
    public static Font FromFile(string path)
    {
        SKTypeface typeface = File.Exists(path) ? SKTypeface.FromFile(path) : null;
        if (typeface == null)
        {
            Log.Error($"\"{path}\" holds no font that can be used.");
            return null;
        }
        Font font = new(typeface.FamilyName, typeface);
        string beginning = typeface.FamilyName.Replace(" ", "");
        foreach (string file in Directory.EnumerateFiles(Path.GetDirectoryName(Path.GetFullPath(path))))
        {
            if (!Path.GetFileName(file).StartsWith(beginning, StringComparison.OrdinalIgnoreCase)) continue;
            SKTypeface other = SKTypeface.FromFile(file);
            if (other != null && other.FamilyName == typeface.FamilyName && other.FontWidth == typeface.FontWidth && !other.IsItalic)
                font.upright.TryAdd(other.FontWeight, new(other));
        }
        return font;
    }

    /// <summary>The typeface closest to a weight from 100 (thin) to 900 (black).</summary>
    internal SKTypeface TypefaceFor(int weight, bool slanted)
    {
        SortedList<int, Lazy<SKTypeface>> faces = slanted && italic.Count > 0 ? italic : upright;
        int closest = faces.Keys[0];
        foreach (int offered in faces.Keys)
            if (Math.Abs(offered - weight) < Math.Abs(closest - weight)) closest = offered;
        return faces[closest].Value;
    }

    private static Dictionary<string, Font> LoadShipped()
    {
        Dictionary<string, Font> fonts = new(StringComparer.OrdinalIgnoreCase);
        string folder = Path.Combine(AppContext.BaseDirectory, "fonts");
        string[] files = Directory.Exists(folder) ? Directory.GetFiles(folder, "*.ttf") : [];
        foreach (string path in files.Order(StringComparer.Ordinal))
        {
            string[] parts = Path.GetFileNameWithoutExtension(path).Split('-');
            string style = parts.Length > 1 ? parts[1] : "";
            bool slanted = style.EndsWith("Italic", StringComparison.Ordinal);
            if (slanted) style = style[..^"Italic".Length];
            if (!fonts.TryGetValue(parts[0], out Font font)) fonts.Add(parts[0], font = new(parts[0]));
            (slanted ? font.italic : font.upright)[WeightOf(style)] = new(() => SKTypeface.FromFile(path) ?? SKTypeface.Default);
        }
        if (fonts.TryAdd(DefaultName, new(DefaultName, SKTypeface.Default)))
            Log.Error($"The game's fonts are not in {folder}. One of this machine's stands in.");
        foreach (Font font in fonts.Values)
            foreach (Font other in fonts.Values)
                if (other != font) font.Fallbacks.Add(other);
        return fonts;
    }

    private static int WeightOf(string style) => style switch
    {
        "Thin" => 100,
        "ExtraLight" => 200,
        "Light" => 300,
        "Medium" => 500,
        "SemiBold" => 600,
        "Bold" => 700,
        "ExtraBold" => 800,
        "Black" => 900,
        _ => Regular,
    };
}
