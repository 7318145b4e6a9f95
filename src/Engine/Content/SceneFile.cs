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
        foreach (string path in ContentFiles.List("scenes/", ".json"))
        {
            string name = System.IO.Path.GetFileNameWithoutExtension(path);
            if (path == nameOrPath || name == nameOrPath) return new(name, path);
        }
        return null;
    }

    public void Fill(Scene scene)
    {
        List<SceneObject> roots = [];
        try
        {
            ContentNode file = ContentNode.Parse(Path, ContentFiles.ReadBytes(Path));
            ObjectReader reader = new(isTemplate: false);
            foreach (ContentNode node in file["objects"]?.Items ?? []) roots.Add(reader.Build(node, null));
            reader.Fill();
        }
        catch (ContentException fault)
        {
            ContentMistakes.Add(fault.Message);
        }
        foreach (SceneObject root in roots) scene.Add(root);
        SceneObject.WakeTogether(roots);
    }
}
