using System.Numerics;
using System.Text.Json;
using Engine.Content;
using Engine.Running;

namespace Engine.Drawing;

/// <summary>
/// The pictures that come with the game, by key: "panel" stands for content/pictures/panel.svg (or .png, .jpg).
/// What a picture's pixels don't tell, such as the border that never stretches, is in content/pictures/pictures.json.
/// </summary>
public static class Pictures
{
    private const string Folder = "pictures/";
    private static readonly string[] pixelEndings = [".png", ".jpg", ".webp"];
    private static readonly JsonSerializerOptions reading = new()
    {
        PropertyNameCaseInsensitive = true,
        ReadCommentHandling = JsonCommentHandling.Skip,
        AllowTrailingCommas = true,
    };

    private static readonly PerRun<Dictionary<string, Sprite>> loaded = new(static () => []);
    private static readonly PerRun<Details> details = new(ReadDetails);

    /// <summary>Borders are left, top, right, bottom, in picture pixels. Inline names are those that texts use.</summary>
    private sealed record Details(Dictionary<string, float[]> Borders, Dictionary<string, string> Inline);

    /// <summary>Finds a picture, loading it at its first use. For a missing one it gives a placeholder and logs a line.</summary>
    public static Sprite Get(string key)
    {
        if (loaded.Value.TryGetValue(key, out Sprite sprite) && sprite != null) return sprite;
        Texture texture = Load(key);
        if (texture == null) Log.Error($"There is no picture \"{key}\" in the content's {Folder} folder.");
        return loaded.Value[key] = new(texture ?? Texture.FromSvg(VectorDrawing.Placeholder, key)) { Border = BorderOf(key) };
    }

    public static bool Exists(string key) =>
        ContentFiles.Exists(Folder + key + ".svg") || Array.Exists(pixelEndings, ending => ContentFiles.Exists(Folder + key + ending));

    /// <summary>Finds the picture for a name used inside a text.</summary>
    public static Sprite GetInline(string name) => Get(details.Value.Inline.GetValueOrDefault(name, name));

    private static Texture Load(string key)
    {
        string drawing = Folder + key + ".svg";
        if (ContentFiles.Exists(drawing)) return Texture.FromSvg(ContentFiles.ReadBytes(drawing), key);
        foreach (string ending in pixelEndings)
            if (ContentFiles.Exists(Folder + key + ending) && Texture.TryDecode(ContentFiles.ReadBytes(Folder + key + ending), out Texture texture, key))
                return texture;
        return null;
    }

    private static Vector4 BorderOf(string key) =>
        details.Value.Borders.TryGetValue(key, out float[] sides) ? new(sides[0], sides[3], sides[2], sides[1]) : default;

    private static Details ReadDetails()
    {
        string path = Folder + "pictures.json";
        return ContentFiles.Exists(path) ? JsonSerializer.Deserialize<Details>(ContentFiles.ReadBytes(path), reading) : new([], []);
    }
}
