using Engine.Content;
using Engine.Routines;
using Engine.Running;

namespace Engine.Scenes;

public enum SceneMode
{
    /// <summary>Takes the place of all loaded scenes.</summary>
    Single,
    /// <summary>Joins them.</summary>
    Additive,
}

/// <summary>Loads and unloads scenes. What is asked for happens between frames, never inside the call.</summary>
public static class SceneManager
{
    private sealed class State
    {
        public readonly List<Scene> Scenes = [];
        public readonly Queue<SceneLoad> Asked = new();
        public readonly Scene Persistent = new("Persistent", "") { IsLoaded = true };
        public Scene Active;
        public Action<Scene, SceneMode> Loaded;
        public Action<Scene> Unloaded;
        public Action<Scene, Scene> ActiveChanged;
    }

    private static readonly PerRun<State> state = new(static () => new State());

    /// <summary>After the scene's objects are active, before their first frame.</summary>
    public static event Action<Scene, SceneMode> Loaded
    {
        add => state.Value.Loaded += value;
        remove => state.Value.Loaded -= value;
    }

    public static event Action<Scene> Unloaded
    {
        add => state.Value.Unloaded += value;
        remove => state.Value.Unloaded -= value;
    }

    /// <summary>With the former active scene and the new one.</summary>
    public static event Action<Scene, Scene> ActiveChanged
    {
        add => state.Value.ActiveChanged += value;
        remove => state.Value.ActiveChanged -= value;
    }

    /// <summary>Where new objects land.</summary>
    public static Scene ActiveScene => state.Value.Active is { IsValid: true } active ? active : state.Value.Persistent;
    /// <summary>The loaded scenes in order of loading.</summary>
    public static IReadOnlyList<Scene> Scenes => state.Value.Scenes;
    /// <summary>The objects that no scene takes with it.</summary>
    internal static Scene Persistent => state.Value.Persistent;

    /// <summary>
    /// Asks for a scene by name or path. It appears before the next frame at the earliest, unless another is asked for by then
    /// that would take its place at once.
    /// </summary>
    public static SceneLoad Load(string scene, SceneMode mode = SceneMode.Single)
    {
        SceneLoad load = new(scene, mode, isUnload: false);
        state.Value.Asked.Enqueue(load);
        return load;
    }

    public static SceneLoad Unload(Scene scene)
    {
        SceneLoad load = new(scene.Path, SceneMode.Additive, isUnload: true) { Scene = scene };
        state.Value.Asked.Enqueue(load);
        return load;
    }

    /// <summary>The loaded scene with this name or path, or null.</summary>
    public static Scene Find(string scene)
    {
        foreach (Scene loaded in Scenes)
            if (loaded.Path == scene || loaded.Name == scene) return loaded;
        return null;
    }

    public static void SetActive(Scene scene)
    {
        Scene former = state.Value.Active;
        if (former == scene) return;
        state.Value.Active = scene;
        Guard.CallEach(state.Value.ActiveChanged, former, scene);
    }

    /// <summary>Does what was asked for since the last call.</summary>
    internal static void Apply()
    {
        Queue<SceneLoad> asked = state.Value.Asked;
        for (int count = asked.Count; count > 0; count--)
        {
            SceneLoad load = asked.Dequeue();
            if (!load.TakesAll || !asked.Any(static later => later.TakesAll)) Guard.Call(() => Apply(load));
            load.IsDone = true;
        }
    }

    private static void Apply(SceneLoad load)
    {
        if (!load.IsUnload)
        {
            load.Scene = Enter(load.Name, load.Mode);
            return;
        }
        Leave(load.Scene);
        if (state.Value.Active == load.Scene) SetActive(Scenes.Count > 0 ? Scenes[0] : null);
    }

    internal static void CloseAll()
    {
        LeaveAll();
        state.Value.Persistent.TearDown();
    }

    private static Scene Enter(string name, SceneMode mode)
    {
        SceneFile file = SceneFile.Find(name);
        if (file == null)
        {
            Log.Error($"There is no scene \"{name}\". It would stand in content/scenes/{name}.json.");
            return null;
        }
        Scene scene = new(file.Name, file.Path);
        if (mode == SceneMode.Single) LeaveAll();
        state.Value.Scenes.Add(scene);
        if (mode == SceneMode.Single || state.Value.Active == null) SetActive(scene);
        file.Fill(scene);
        scene.IsLoaded = true;
        Guard.CallEach(state.Value.Loaded, scene, mode);
        return scene;
    }

    private static void Leave(Scene scene)
    {
        if (!state.Value.Scenes.Remove(scene)) return;
        scene.TearDown();
        Guard.CallEach(state.Value.Unloaded, scene);
    }

    private static void LeaveAll()
    {
        foreach (Scene scene in state.Value.Scenes.ToArray()) Leave(scene);
    }
}

/// <summary>A scene on its way in or out. A routine can wait for it.</summary>
public sealed class SceneLoad : IWait
{
    internal SceneLoad(string name, SceneMode mode, bool isUnload)
    {
        Name = name;
        Mode = mode;
        IsUnload = isUnload;
    }

    public string Name { get; }
    public SceneMode Mode { get; }
    public bool IsDone { get; internal set; }
    /// <summary>The scene, once it is there; empty if there is none of this name, or another took its place.</summary>
    public Scene Scene { get; internal set; }
    internal bool IsUnload { get; }
    internal bool TakesAll => !IsUnload && Mode == SceneMode.Single;
}
