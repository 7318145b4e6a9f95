/*
 * Looks up a scene's file by name or path and turns its records into objects of a scene. Fill
 * hands Read to ContentFiles.Make, which supplies the bytes and whether mistakes are fatal. Read
 * has an ObjectReader build the objects first and fill them afterwards, so only a finished list
 * reaches the scene.
 */
using Engine.Objects;
using Engine.Scenes;

namespace Engine.Content;

/// <summary>A scene as it is written in content/scenes: a record with a list of "objects".</summary>
internal sealed class SceneFile(string name, string path)
{
    public string Name { get; } = name;
    public string Path { get; } = path;

    public static SceneFile Find(string nameOrPath)
    {
        SceneFile found = null;
        foreach (string path in ContentFiles.List("scenes/", ".json"))
        {
            string name = System.IO.Path.GetFileNameWithoutExtension(path);
            // A released file replaces an earlier match; any other is taken only while nothing is
            // found.
            if ((path == nameOrPath || name == nameOrPath) && (found == null || ContentFiles.IsReleased(path))) found = new(name, path);
        }
        return found;
    }

    public void Fill(Scene scene)
    {
        IReadOnlyList<SceneObject> roots = [];
        ContentMistakes.Collect(() => roots = ContentFiles.Make(Path, Read));
        foreach (SceneObject root in roots) scene.Add(root);
        // Waking waits until all roots are in the scene.
        SceneObject.WakeTogether(roots);
    }

    private IReadOnlyList<SceneObject> Read(byte[] file, bool mustBeFlawless)
    {
        ObjectReader reader = new(isTemplate: false, mustBeFlawless);
        try
        {
            ContentNode root = ContentNode.Parse(Path, file), objects = root["objects"];
            if (root.Kind != NodeKind.Record || mustBeFlawless && objects == null) throw new ContentException($"{root.Place}: a scene is a record with \"objects\".");
            foreach (ContentNode node in objects?.Items ?? [])
                reader.Try(() => reader.Build(node, null));
            // Fields are filled once every record was tried, so they can refer to objects further
            // down the list.
            reader.Fill();
            if (mustBeFlawless && reader.Roots.SelectMany(ForgottenReferences.In).FirstOrDefault() is { } forgotten)
                throw new ContentException($"{Path}: {forgotten} is empty.");
            return reader.Roots;
        }
        catch
        {
            // This also destroys roots whose building broke off before they got into Roots.
            reader.Discard();
            throw;
        }
    }
}
