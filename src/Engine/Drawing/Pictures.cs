using System.Numerics;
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
    private const string DrawingEnding = ".svg";
    private static readonly string[] pixelEndings = [".png", ".jpg", ".webp"];

    /// <summary>Whether pictures that nobody sees yet are being drawn. Once they are, showing them takes no time.</summary>
    public static bool AreBeingDrawn => FrameRenderer.IsDrawingAhead;

    /// <summary>Whether a canvas hides all below it, as between two scenes.</summary>
    public static bool IsScreenCovered => FrameRenderer.LowestSeen >= 0;

    private static readonly PerRun<Album> album = new(static () => new Album());

    /// <summary>Finds a picture, loading it at its first use. For a missing one it gives a placeholder and logs a line.</summary>
    public static Sprite Get(string key) => Get(key, namedAt: null);

    internal static Sprite Get(string key, ContentNode namedAt)
    {
        Album pictures = CurrentAlbum;
        if (pictures.Loaded.TryGetValue(key, out Sprite sprite) && sprite != null) return sprite;
        Texture texture = Load(key);
        if (texture == null)
            Log.Error($"{(namedAt == null ? "" : namedAt.Place + ": ")}There is no picture \"{key}\" in the content's {Folder} folder, or it cannot be read.");
        return pictures.Loaded[key] = new(texture ?? Texture.FromSvg(VectorDrawing.Placeholder, key)) { Border = pictures.BorderOf(key) };
    }

    public static bool Exists(string key) =>
        IsAmong(key, ContentFiles.Exists);

    /// <summary>Finds the picture for a name used inside a text.</summary>
    public static Sprite GetInline(string name) => Get(CurrentAlbum.InlineNames.GetValueOrDefault(name, name));

    /// <summary>Lets go of a picture. What still shows it keeps it.</summary>
    internal static void Release(string key) => album.Value.Loaded.Remove(key);

    /// <summary>Brings changed pictures to all who hold them, as assets do for the whole run.</summary>
    internal static void Renew(IReadOnlySet<string> changed)
    {
        Dictionary<string, Sprite> former = album.Value.Loaded;
        Album renewed = album.Value = new();
        foreach ((string key, Sprite sprite) in former)
        {
            if (sprite == null) continue;
            if (IsAmong(key, changed.Contains))
            {
                if (Load(key) is not { } texture) continue;
                sprite.Texture.Become(texture);
            }
            sprite.Renew(renewed.BorderOf(key));
            renewed.Loaded[key] = sprite;
        }
    }

    private static bool IsAmong(string key, Predicate<string> files) =>
        files(Folder + key + DrawingEnding) || Array.Exists(pixelEndings, ending => files(Folder + key + ending));

    private static Texture Load(string key)
    {
        Texture loaded = null;
        ContentMistakes.Collect(() => loaded = Read(key));
        return loaded;
    }

    private static Texture Read(string key)
    {
        string drawing = Folder + key + DrawingEnding;
        if (ContentFiles.Exists(drawing)) return ContentFiles.Make(drawing, file =>
        {
            if (ContentFiles.IsReleased(drawing)) DrawingCheck.Pass(file); // the program's own are known to be sound, and the start needs many
            return Texture.FromSvg(file, key);
        });
        foreach (string ending in pixelEndings)
            if (ContentFiles.Exists(Folder + key + ending) && ContentFiles.Make(Folder + key + ending, Decode) is { } texture) return texture;
        return null;

        Texture Decode(byte[] file, bool mustBeFlawless) =>
            Texture.TryDecode(file, out Texture texture, key) || !mustBeFlawless ? texture : throw new ContentException("It is no picture.");
    }

    /// <summary>What was loaded from the content as it stands. What still shows an older picture keeps it.</summary>
    private static Album CurrentAlbum
    {
        get
        {
            if (!ReferenceEquals(album.Value.Edition, ContentFiles.Edition)) album.Value = new();
            return album.Value;
        }
    }

    private sealed class Album
    {
        public readonly object Edition = ContentFiles.Edition;
        public readonly Dictionary<string, Sprite> Loaded = [];
        public readonly Dictionary<string, string> InlineNames = [];
        private readonly Dictionary<string, Vector4> borders = [];

        public Album()
        {
            const string path = Folder + "pictures.json";
            if (!ContentFiles.Exists(path)) return;
            ContentMistakes.Collect(() =>
            {
                ContentNode details = ContentFiles.Parse(path);
                foreach ((string key, ContentNode border) in details["borders"]?.Members ?? []) borders[key] = ReadBorder(border);
                foreach ((string name, ContentNode key) in details["inline"]?.Members ?? []) InlineNames[name] = key.Text;
            });
        }

        public Vector4 BorderOf(string key) => borders.GetValueOrDefault(key);

        /// <summary>Written as left, top, right, bottom.</summary>
        private static Vector4 ReadBorder(ContentNode node)
        {
            if (node.Items.Count != 4 || node.Items.Any(static side => side.Kind != NodeKind.Number))
                throw new ContentException($"{node.Place}: a border has four numbers: left, top, right and bottom.");
            float Side(int index) => (float)node.Items[index].Number;
            return new(Side(0), Side(3), Side(2), Side(1));
        }
    }
}
