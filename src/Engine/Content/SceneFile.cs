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
        ObjectReader reader = new(isTemplate: false);
        ContentMistakes.Collect(() =>
        {
            foreach (ContentNode node in ContentFiles.Parse(Path)["objects"]?.Items ?? [])
                ContentMistakes.Collect(() => reader.Build(node, null));
        });
        reader.Fill();
        foreach (SceneObject root in reader.Roots) scene.Add(root);
        SceneObject.WakeTogether(reader.Roots);
    }
}
