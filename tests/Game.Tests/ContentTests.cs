/*
 * Checks the game's real content against a started game, so that a broken or half-filled content
 * file fails here. xUnit makes a new instance for each test, which starts its own PlayedGame and
 * reads the JSON files anew. Two tests look at the assets already loaded, one reads the remaining
 * content, and the search for forgotten references does both. That search takes its objects from
 * FinishedObjects, which builds scenes, templates and levels out of the texts in the files
 * dictionary.
 */
using System.Text.RegularExpressions;
using Engine.Content;
using Engine.Drawing;
using Engine.Objects;
using Game.App;
using Game.Levels;
using Game.Players;
using Game.Variables;
using Xunit;

namespace Game.Tests;

public sealed class ContentTests : IDisposable
{
    private readonly PlayedGame game = new();
    private readonly Dictionary<string, string> files = ContentFiles.List("", ".json").ToDictionary(path => path, ContentFiles.ReadText);

    public void Dispose() => game.Dispose();

    /// <summary>Assets are read when the game starts; this reads the rest: every template, scene and picture.</summary>
    [Fact]
    public void AllContentCanBeRead()
    {
        foreach (string name in Templates.Names) Templates.Get(name);
        foreach (string scene in ContentFiles.List("scenes/", ".json")) BuildScene(scene);
        // The range cuts the nine characters of "pictures/" and the four of ".svg", so
        // "pictures/ball.svg" is asked for as "ball".
        foreach (string picture in ContentFiles.List("pictures/", ".svg")) Assert.True(Pictures.Get(picture[9..^4]).Texture.EncodePng().Length > 0);
    }

    [Fact]
    public void NoReferenceIsForgotten()
    {
        List<string> forgotten = [];
        // An asset whose file FileOf can't find is passed over, as nobody could fill it in.
        foreach (DataAsset asset in Loaded.All<DataAsset>())
            if (FileOf(asset) is { } file) forgotten.AddRange(ForgottenReferences.In(asset).Select(field => $"{file}, {asset.Name}: {field}"));
        foreach ((string file, SceneObject root) in FinishedObjects())
            forgotten.AddRange(ForgottenReferences.In(root).Select(field => $"{file}, {field}"));
        Assert.True(forgotten.Count == 0, $"Fill these in, or mark their fields as optional:\n{string.Join('\n', forgotten.Distinct())}");
    }

    [Fact]
    public void EveryVariableWithAKeyIsSaved()
    {
        IReadOnlyList<BaseVariable> saved = Library.Get<PlayerData>("PlayerData").Variables;
        // An empty key means that a variable isn't meant to be saved, so only the others must be
        // in the list.
        string[] unsaved = [.. Loaded.All<BaseVariable>().Where(variable => variable.SerializationKey != "" && !saved.Contains(variable))
            .Select(variable => $"{FileOf(variable)}: {variable.Name} has a key to be saved under, but is not among the player data's variables.")];
        Assert.True(unsaved.Length == 0, string.Join('\n', unsaved));
    }

    /// <summary>A step that waits for one from elsewhere would hold up the way for ever.</summary>
    [Fact]
    public void EveryTransitionHasWhatItsStepsDependOn()
    {
        // Except leaves the dependencies that the transition itself doesn't hold; each becomes a
        // line of the message.
        string[] lost = [.. from transition in Loaded.All<SceneLoaderTransition>()
            from step in transition.Operations
            from needed in step.Dependencies.Except(transition.Operations)
            select $"{transition.Name} -> Operation {step.Name} depends on {needed.Name} that is not on the Operations List"];
        Assert.True(lost.Length == 0, string.Join('\n', lost));
    }

    /// <summary>
    /// Searches the raw text, so it depends on the exact spacing of "name": "...". The first file
    /// with that name wins, and without one the result is null.
    /// </summary>
    private string FileOf(DataAsset asset) =>
        files.Keys.FirstOrDefault(path => path.StartsWith("assets/") && files[path].Contains($"\"name\": \"{asset.Name}\""));

    /// <summary>All that comes into the game as it is. A template that others only start from may leave fields to them.</summary>
    private IEnumerable<(string File, SceneObject Root)> FinishedObjects()
    {
        // The gallery is searched too, so a template used only there counts as used.
        string all = string.Concat(files.Values) + File.ReadAllText(Path.Combine(PlayedGame.Repository, "tests/Game.Tests/UI/Gallery.json"));
        HashSet<string> Named(string pattern) => [.. Regex.Matches(all, pattern).Select(match => match.Groups[1].Value)];
        HashSet<string> used = Named("\"use\": \"([^\"]+)\""), copied = Named("(?:\"@|\"addressableAsset\": \")([^\"]+)\"");
        foreach (string path in files.Keys)
        {
            string name = Path.GetFileNameWithoutExtension(path);
            if (path.StartsWith("scenes/")) yield return (path, BuildScene(path));
            if (path.StartsWith("templates/") && (copied.Contains(name) || !used.Contains(name))) yield return (path, Templates.Get(name));
            if (!path.StartsWith("levels/")) continue;
            (SceneObject table, var balls) = LevelFile.ReadLayout(name);
            foreach (SceneObject root in balls.Append(table)) yield return (path, root);
        }
    }

    /// <summary>A scene's objects read like the children of a template, and as such they stay asleep.</summary>
    private SceneObject BuildScene(string path) => Templates.Build(ContentNode.Parse(path, files[path].Replace("\"objects\"", "\"children\"")), "Scene");
}
