using Engine.Content;

namespace Game.Levels;

/// <summary>A level as it is written in content/levels: its "settings", and its "layout" with the "table" and the "balls".</summary>
public static class LevelFile
{
    private static readonly PerRun<Dictionary<string, LevelSettings>> settings = new(static () =>
    {
        ContentFiles.Replaced += Renew;
        return [];
    });

    private static readonly PerRun<(string Name, object Edition, LevelLayout Layout)> lastRead = new();

    /// <summary>From then on, content can refer to a level by the name of its file.</summary>
    public static void LetContentNameLevels() => ContentReader.AddTextForm(GetSettings);

    /// <summary>The settings of a level, always the same ones. One that cannot be read keeps its place, and fails when it is played.</summary>
    public static LevelSettings GetSettings(string name)
    {
        if (settings.Value.TryGetValue(name, out LevelSettings known)) return known;
        LevelSettings level = settings.Value[name] = DataAsset.Create<LevelSettings>(name);
        Fill(level);
        return level;
    }

    /// <summary>Gives the table and the balls of a level. The last ones are kept, since a match follows its level's card.</summary>
    public static LevelLayout GetLayout(string name)
    {
        (string Name, object Edition, LevelLayout Layout) last = lastRead.Value;
        if (last.Name == name && ReferenceEquals(last.Edition, ContentFiles.Edition)) return last.Layout;
        LevelLayout layout = ReadLayout(name);
        lastRead.Value = (name, ContentFiles.Edition, layout);
        return layout;
    }

    /// <summary>Reads the table and the balls of a level.</summary>
    public static LevelLayout ReadLayout(string name) => Read(name, "layout", static (layout, mustBeFlawless) =>
    {
        ContentNode table = layout["table"] ?? throw new ContentException($"{layout.Place}: a layout needs a \"table\".");
        ContentNode balls = layout["balls"] ?? throw new ContentException($"{layout.Place}: a layout needs \"balls\".");
        return new LevelLayout(
            Templates.Build(table, "LevelTable", mustBeFlawless), [.. balls.Items.Select(ball => Templates.Build(ball, null, mustBeFlawless))]);
    });

    private static void Renew(IReadOnlySet<string> changed)
    {
        foreach (LevelSettings level in settings.Value.Values)
            if (changed.Contains(PathOf(level.Name))) Fill(level);
    }

    private static void Fill(LevelSettings level)
    {
        try
        {
            Read(level.Name, "settings", (settings, mustBeFlawless) =>
            {
                Library.Refill(level, settings, mustBeFlawless);
                return level;
            });
        }
        catch (ContentException fault)
        {
            Log.Error(fault.Message);
        }
    }

    private static string PathOf(string name) => $"levels/{name}.json";

    private static T Read<T>(string name, string part, Func<ContentNode, bool, T> make)
    {
        string path = PathOf(name);
        if (!ContentFiles.Exists(path)) throw new ContentException($"There is no level \"{name}\". It would stand in content/{path}.");
        return ContentFiles.Make(path, (file, mustBeFlawless) =>
            make(ContentNode.Parse(path, file)[part] ?? throw new ContentException($"{path}:1: a level needs its \"{part}\"."), mustBeFlawless));
    }
}
