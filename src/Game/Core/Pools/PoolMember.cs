/*
 * Links a copy to its pool and passes the pool's events on to the copy's components. The pool
 * calls Join once, then OnSpawn and OnDespawn in turn. Teardown takes the copy off the books of
 * both SimplePool and its pool, however it was destroyed.
 */
namespace Game.Core.Pools;

/// <summary>Marks a copy that belongs to a pool.</summary>
public sealed class PoolMember : Behaviour
{
    private IOnSpawn[] onSpawnComponents;
    private IOnDespawn[] onDespawnComponents;
    private bool isDestroyedByPool;

    public Pool Pool { get; private set; }
    /// <summary>
    /// Stays true through the first use, including its OnDespawn callbacks, and is false from then
    /// on.
    /// </summary>
    public bool IsFirstSpawn { get; private set; } = true;
    public bool IsSpawned { get; private set; }

    /// <summary>Gives the copy back. Once its pool is gone, it is destroyed.</summary>
    public void Despawn()
    {
        if (Pool != null) Pool.Despawn(this);
        else Destroy(SceneObject);
    }

    internal void Join(Pool pool)
    {
        Pool = pool;
        SimplePool.Register(this);
        // Collected once, so components added to the copy later get no calls.
        onSpawnComponents = [.. GetComponentsInChildren<IOnSpawn>(true)];
        onDespawnComponents = [.. GetComponentsInChildren<IOnDespawn>(true)];
        foreach (IOnPool component in GetComponentsInChildren<IOnPool>(true)) component.OnPool();
    }

    internal void OnSpawn()
    {
        IsSpawned = true;
        foreach (IOnSpawn component in onSpawnComponents) component.OnSpawn();
    }

    internal void OnDespawn()
    {
        foreach (IOnDespawn component in onDespawnComponents) component.OnDespawn();
        IsFirstSpawn = false;
        IsSpawned = false;
    }

    internal void DestroyInternal()
    {
        // Must be set before Destroy, as Teardown reads it to tell the pool's own clean-up from
        // destruction by others.
        isDestroyedByPool = true;
        Destroy(SceneObject);
    }

    protected override void Teardown()
    {
        if (ApplicationEvents.IsQuitting) return;
        SimplePool.Unregister(this);
        if (Pool != null) Pool.UnregisterMember(this);
        // Only the error is skipped from here on; the copy has already been unregistered.
        if (isDestroyedByPool || Pool == null || !Pool.Persistent) return;
        if (Pool.AllowDestroying || SimplePool.Settings.AllowDestructionOfPooledItems) return;
        Log.Error($"Object {Name} been destroyed while is still in the pool, use SimplePool.Despawn or SimplePool.DestroyPool instead");
    }
}
