using System.Numerics;
using Engine.Scenes;

namespace Game.Core.Pools;

/// <summary>
/// Reusable copies of templates. Take one with <see cref="Spawn(SceneObject)"/> where you would instantiate, and give it
/// back with <see cref="Despawn(SceneObject)"/> where you would destroy. Main thread only.
/// </summary>
public static class SimplePool
{
    private sealed class State
    {
        public readonly Dictionary<int, Pool> Pools = [];
        public readonly Dictionary<int, PoolMember> Members = new(512);
        public readonly SceneObject Root = new("SimplePool Objects");
        public readonly SimplePoolSettings Settings =
            SimplePoolSettings.Instance != null ? SimplePoolSettings.Instance : DataAsset.Create<SimplePoolSettings>(nameof(SimplePoolSettings));
        public int SceneUnloadCount;

        public State()
        {
            EngineObject.KeepAcrossScenes(Root);
            ApplicationEvents.Quitting += WarnOfMissingSceneUnloads;
        }
    }

    private static readonly PerRun<State> state = new(static () => new State());

    internal static SimplePoolSettings Settings => state.Value.Settings;

    /// <summary>The template's pool, made at first use. Later calls ignore all but the template.</summary>
    /// <param name="quantity">Copies to begin with, unless the template has its own <see cref="PoolSettings"/>.</param>
    /// <param name="targetScene">The scene that takes the pool with it when it goes; without one the pool stays.</param>
    /// <param name="allowDestroying">Whether others may destroy copies without an error.</param>
    public static Pool GetOrCreatePool(SceneObject template, int? quantity = null, Scene targetScene = null, bool allowDestroying = false)
    {
        if (state.Value.Pools.TryGetValue(template.InstanceId, out Pool pool)) return pool;

        pool = new SceneObject(template.Name + " Pool").AddComponent<Pool>();
        pool.Fill(template, quantity ?? Settings.DefaultPoolSize, allowDestroying);
        if (targetScene != null) pool.SetScene(targetScene);
        else pool.Transform.SetParent(state.Value.Root.Transform);
        return state.Value.Pools[template.InstanceId] = pool;
    }

    /// <summary>Makes sure that the template's pool holds at least this many copies, in use or not.</summary>
    public static void Preload(SceneObject template, int? quantity = null, Scene targetScene = null, bool allowDestroying = false)
    {
        Pool pool = GetOrCreatePool(template, quantity, targetScene, allowDestroying);
        if (quantity > pool.TotalObjectCount) pool.AddObjectsToPool(quantity.Value - pool.TotalObjectCount);
    }

    public static void Preload(Component template, int? quantity = null, Scene targetScene = null, bool allowDestroying = false) =>
        Preload(template.SceneObject, quantity, targetScene, allowDestroying);

    public static void AddObjectsToPool(SceneObject template, int quantity) => GetOrCreatePool(template).AddObjectsToPool(quantity);

    /// <summary>An active copy that stays under its pool.</summary>
    public static SceneObject Spawn(SceneObject template) => GetOrCreatePool(template).Spawn(null).SceneObject;

    /// <summary>An active copy at a place in the world.</summary>
    public static SceneObject Spawn(SceneObject template, Vector3 position, Quaternion rotation) =>
        GetOrCreatePool(template).Spawn(position, rotation).SceneObject;

    /// <summary>An active copy under a parent, placed there as the template is placed.</summary>
    public static SceneObject Spawn(SceneObject template, Transform parent) => GetOrCreatePool(template).Spawn(parent).SceneObject;

    /// <summary>An active copy under a parent, at a place in the world.</summary>
    public static SceneObject Spawn(SceneObject template, Transform parent, Vector3? position, Quaternion? rotation) =>
        GetOrCreatePool(template).Spawn(parent, position, rotation).SceneObject;

    public static T Spawn<T>(T template) where T : Component => Spawn(template.SceneObject).GetComponent<T>();
    public static T Spawn<T>(T template, Transform parent) where T : Component => Spawn(template.SceneObject, parent).GetComponent<T>();
    public static T Spawn<T>(T template, Vector3 position, Quaternion rotation) where T : Component =>
        Spawn(template.SceneObject, position, rotation).GetComponent<T>();
    public static T Spawn<T>(T template, Transform parent, Vector3? position, Quaternion? rotation) where T : Component =>
        Spawn(template.SceneObject, parent, position, rotation).GetComponent<T>();

    /// <summary>Gives a copy back. What belongs to no pool is destroyed.</summary>
    public static void Despawn(SceneObject sceneObject)
    {
        if (IsPooled(sceneObject, out PoolMember member)) member.Despawn();
        else EngineObject.Destroy(sceneObject);
    }

    public static void Despawn(Component component) => Despawn(component.SceneObject);

    /// <summary>Gives back every copy in use below an object.</summary>
    public static void DespawnAllMembers(SceneObject root)
    {
        foreach (PoolMember member in root.GetComponentsInChildren<PoolMember>(true))
            if (member.IsSpawned) member.Despawn();
    }

    /// <summary>Destroys the template's pool with all its copies.</summary>
    public static void DestroyPool(SceneObject template)
    {
        if (state.Value.Pools.Remove(template.InstanceId, out Pool pool)) pool.Destroy();
    }

    public static bool IsPooled(SceneObject sceneObject, out PoolMember member) =>
        state.Value.Members.TryGetValue(sceneObject.InstanceId, out member);

    /// <summary>Call this before a scene unloads, so that copies of lasting pools can leave it.</summary>
    public static void OnBeforeSceneUnload(Scene scene)
    {
        state.Value.SceneUnloadCount++;
        if (!Settings.DespawnOnSceneUnload) return;
        foreach (Pool pool in state.Value.Pools.Values) pool.OnBeforeSceneUnload(scene);
    }

    internal static void Register(PoolMember member) => state.Value.Members[member.SceneObject.InstanceId] = member;
    internal static void Unregister(PoolMember member) => state.Value.Members.Remove(member.SceneObject.InstanceId);

    /// <summary>Forgets a pool, but not one that has already followed it.</summary>
    internal static void Unregister(Pool pool)
    {
        int template = pool.TemplateId;
        if (state.Value.Pools.TryGetValue(template, out Pool registered) && ReferenceEquals(registered, pool)) state.Value.Pools.Remove(template);
    }

    private static void WarnOfMissingSceneUnloads()
    {
        if (state.Value.SceneUnloadCount == 0 && Settings.DespawnOnSceneUnload)
            Log.Warning("OnBeforeSceneUnload has never been called, call SimplePool.OnBeforeSceneUnload before unloading a scene "
                + "or disable <b>despawnOnSceneUnload</b> on the SimplePool preferences (in the SimplePoolSettings asset)");
    }
}
