using System.Numerics;
using Engine.Running;

namespace Engine.Objects;

/// <summary>
/// Whatever the engine can destroy: scene objects, their components, data assets, pictures.
/// A destroyed object equals null, so test it with == and != only.
/// </summary>
public abstract class EngineObject
{
    private static int lastId;

    private string name = "";
    private Lifetime life;

    protected EngineObject() => InstanceId = Interlocked.Increment(ref lastId);

    /// <summary>Never used twice within a process.</summary>
    public int InstanceId { get; }

    public virtual string Name
    {
        get => name;
        set => name = value ?? "";
    }

    /// <summary>Ends when the object is destroyed.</summary>
    public Lifetime Life
    {
        get
        {
            life ??= new();
            if (IsDestroyed) life.End();
            return life;
        }
    }

    internal bool IsDestroyed { get; private set; }

    /// <summary>Destroys the object at the end of this frame. An empty or destroyed one is passed over.</summary>
    public static void Destroy(EngineObject doomed)
    {
        if (doomed != null) Destruction.Schedule(doomed);
    }

    /// <summary>Destroys the object before the call returns.</summary>
    public static void DestroyNow(EngineObject doomed)
    {
        if (doomed != null) doomed.TearDown();
    }

    /// <summary>Keeps a scene object, with the hierarchy it stands in, when its scene goes. Assets always stay.</summary>
    public static void KeepAcrossScenes(EngineObject kept)
    {
        SceneObject sceneObject = kept as SceneObject ?? (kept as Component)?.SceneObject;
        if (sceneObject != null) sceneObject.Transform.Root.SceneObject.MoveTo(Scenes.SceneManager.Persistent);
    }

    /// <summary>Copies a scene object, or the one that a component stands on, with everything below it.</summary>
    public static T Instantiate<T>(T template, Transform parent = null, bool keepWorldPlacement = false) where T : EngineObject =>
        Copier.Copy(template, parent, keepWorldPlacement, null, null);

    public static T Instantiate<T>(T template, Vector3 position, Quaternion rotation, Transform parent = null) where T : EngineObject =>
        Copier.Copy(template, parent, false, position, rotation);

    public static bool operator ==(EngineObject a, EngineObject b) =>
        ReferenceEquals(a, b) || (a is null || a.IsDestroyed) && (b is null || b.IsDestroyed);

    public static bool operator !=(EngineObject a, EngineObject b) => !(a == b);

    public static implicit operator bool(EngineObject o) => o != null;

    public override bool Equals(object other) => ReferenceEquals(this, other);
    public override int GetHashCode() => InstanceId;
    public override string ToString() => $"{Name} ({GetType().Name})";

    /// <summary>Runs the last hooks and leaves the engine.</summary>
    internal virtual void TearDown() => MarkDestroyed();

    protected private void EndLife() => life?.End();

    protected private void MarkDestroyed()
    {
        EndLife();
        IsDestroyed = true;
        Loaded.Remove(this);
    }
}

/// <summary>What waits for the end of the frame to be destroyed.</summary>
internal static class Destruction
{
    private static readonly PerRun<List<EngineObject>> waiting = new(static () => []);

    public static void Schedule(EngineObject doomed) => waiting.Value.Add(doomed);

    public static void Run()
    {
        List<EngineObject> doomed = waiting.Value;
        for (int i = 0; i < doomed.Count; i++)
            if (doomed[i] != null) doomed[i].TearDown();
        doomed.Clear();
    }
}
