/*
 * Keeps each copy in one of two lists and moves it between them. Spawning takes the copy from the
 * front of the resting list, makes or reclaims one if none rests, places it, activates it and then
 * runs its callbacks. Despawning runs the other way and puts the copy at the end. SimplePool
 * creates the pool, calls Fill before anything is taken, and is told by Teardown when the pool
 * goes.
 */
using System.Numerics;
using Engine.Scenes;

namespace Game.Core.Pools;

/// <summary>The copies of one template: those at rest under this object, and those in use anywhere.</summary>
public sealed class Pool : Behaviour
{
    private readonly List<PoolMember> inactive = [];
    /// <summary>
    /// In order of taking, so index 0 has been out longest.
    /// </summary>
    private readonly List<PoolMember> active = [];
    private Scene scene;
    private int maxQuantity;
    private int nextId = 1;

    public SceneObject Template { get; private set; }
    /// <summary>
    /// The key under which SimplePool files this pool, kept so that unregistering need not touch
    /// the template.
    /// </summary>
    internal int TemplateId { get; private set; }
    /// <summary>Whether the pool outlives every scene.</summary>
    public bool Persistent => scene == null;
    public bool AllowDestroying { get; private set; }
    public int TotalObjectCount => inactive.Count + active.Count;
    /// <summary>Copies that had to be made while the game waited for one: a hint to preload more.</summary>
    public int CreatedAfterInitialSetup { get; private set; }

    public void Fill(SceneObject template, int quantity, bool allowDestroying)
    {
        Template = template;
        TemplateId = template.InstanceId;
        AllowDestroying = allowDestroying;
        PoolSettings settings = template.GetComponent<PoolSettings>();
        // Settings on the template override the caller's quantity; without them maxQuantity stays
        // 0, which means no limit.
        if (settings != null) (quantity, maxQuantity) = (settings.PoolSize, settings.MaxPoolSize);
        inactive.EnsureCapacity(quantity);
        active.EnsureCapacity(quantity);
        AddObjectsToPool(quantity);
    }

    public void SetScene(Scene owner)
    {
        scene = owner;
        SceneObject.MoveTo(owner);
    }

    public void AddObjectsToPool(int amount)
    {
        for (int i = 0; i < amount; i++) AddObjectToPool();
    }

    public PoolMember AddObjectToPool()
    {
        SceneObject copy = Instantiate(Template, Transform);
        copy.Name = $"{Template.Name} ({nextId++})";
        PoolMember member = copy.AddComponent<PoolMember>();
        copy.SetActive(false);
        // Join runs the OnPool callbacks while the copy is inactive and in neither list, so nobody
        // can take it before they finish.
        member.Join(this);
        inactive.Add(member);
        return member;
    }

    /// <summary>Takes a copy, places it under a parent as the template is placed, and activates it.</summary>
    public PoolMember Spawn(Transform parent)
    {
        PoolMember member = TakeMember();
        if (parent != null) member.Transform.SetParent(parent, false);
        return Activate(member);
    }

    public PoolMember Spawn(Vector3 position, Quaternion rotation) => Spawn(null, position, rotation);

    /// <summary>Takes a copy, places it in the world under a parent, and activates it.</summary>
    public PoolMember Spawn(Transform parent, Vector3? position, Quaternion? rotation)
    {
        PoolMember member = TakeMember();
        if (parent != null) member.Transform.SetParent(parent);
        // Placed after the change of parent and before activation, so OnSpawn callbacks find the
        // copy where it will stand.
        if (position.HasValue) member.Transform.Position = position.Value;
        if (rotation.HasValue) member.Transform.Rotation = rotation.Value;
        return Activate(member);
    }

    /// <summary>Takes a copy back. One already at rest is left alone.</summary>
    public void Despawn(PoolMember member)
    {
        if (!active.Remove(member)) return;
        member.SceneObject.SetActive(false);
        member.Transform.SetParent(Transform, false);
        // The copy joins the resting list only after its callbacks, so one that spawns from this
        // pool cannot be handed the same copy.
        member.OnDespawn();
        inactive.Add(member);
    }

    public void DespawnAll()
    {
        while (active.Count > 0) Despawn(active[^1]);
    }

    public void Destroy()
    {
        // Loops over a snapshot, because a member's Teardown removes it from these lists.
        foreach (PoolMember member in active.Concat(inactive).ToArray()) member.DestroyInternal();
        Destroy(SceneObject);
    }

    internal void OnBeforeSceneUnload(Scene leaving)
    {
        // Runs backwards because Despawn removes the entry from the list being walked.
        for (int i = active.Count - 1; i >= 0; i--)
            if (active[i].SceneObject.Scene == leaving) Despawn(active[i]);
    }

    internal void UnregisterMember(PoolMember member)
    {
        if (!active.Remove(member)) inactive.Remove(member);
    }

    protected override void Teardown() => SimplePool.Unregister(this);

    private PoolMember TakeMember()
    {
        PoolMember member;
        do
        {
            // Checked in each round, since dropping an entry that equals null may have emptied the
            // list.
            EnsurePoolIsNotEmpty();
            member = inactive[0];
            inactive.RemoveAt(0);
        }
        while (member == null);
        active.Add(member);
        return member;
    }

    private void EnsurePoolIsNotEmpty()
    {
        if (inactive.Count > 0) return;
        // Nothing rests here, so every copy counted is in use. With a limit of 2 and A taken
        // before B, a third request despawns A, callbacks included, and TakeMember then hands A
        // out again.
        if (maxQuantity > 0 && TotalObjectCount >= maxQuantity)
        {
            Despawn(active[0]);
            return;
        }
        CreatedAfterInitialSetup++;
        AddObjectToPool();
    }

    private static PoolMember Activate(PoolMember member)
    {
        member.SceneObject.SetActive(true);
        member.OnSpawn();
        return member;
    }
}
