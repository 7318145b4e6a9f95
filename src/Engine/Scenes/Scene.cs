using System.Runtime.InteropServices;
using Engine.Objects;

namespace Engine.Scenes;

/// <summary>A set of objects that come and go together.</summary>
public sealed class Scene
{
    private readonly List<SceneObject> roots = [];

    internal Scene(string name, string path)
    {
        Name = name;
        Path = path;
    }

    public string Name { get; }
    public string Path { get; }
    public bool IsLoaded { get; internal set; }
    /// <summary>False once the scene has been unloaded.</summary>
    public bool IsValid { get; internal set; } = true;
    public ReadOnlySpan<SceneObject> Roots => CollectionsMarshal.AsSpan(roots);

    internal void Add(SceneObject root)
    {
        roots.Add(root);
        root.Transform.EnterScene(this);
    }

    internal void Remove(SceneObject root) => roots.Remove(root);
    internal int IndexOf(SceneObject root) => roots.IndexOf(root);

    internal void Move(SceneObject root, int index)
    {
        roots.Remove(root);
        roots.Insert(Math.Clamp(index, 0, roots.Count), root);
    }

    internal void TearDown()
    {
        // What their last hooks make goes with them, unless it never ends.
        for (int round = 0; round < 10 && roots.Count > 0; round++)
            foreach (SceneObject root in roots.ToArray()) EngineObject.DestroyNow(root);
        IsLoaded = IsValid = false;
    }
}
