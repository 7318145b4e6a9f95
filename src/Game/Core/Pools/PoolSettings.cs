namespace Game.Core.Pools;

/// <summary>Stands on a template and sizes its pool.</summary>
public sealed class PoolSettings : Behaviour
{
    [Field] private int poolSize = 1;
    /// <summary>Beyond this many copies, the one that was out longest is taken back. Not above 0: no limit.</summary>
    [Field] private int maxPoolSize = -1;

    public int PoolSize => poolSize;
    public int MaxPoolSize => maxPoolSize;
}

/// <summary>What holds for pools whose template says nothing.</summary>
public sealed class SimplePoolSettings : ResourceAssetSingleton<SimplePoolSettings>
{
    [Field] private int defaultPoolSize = 3;
    [Field] private bool despawnOnSceneUnload;
    [Field] private bool allowDestructionOfPooledItems;

    public int DefaultPoolSize => defaultPoolSize;
    public bool DespawnOnSceneUnload => despawnOnSceneUnload;
    public bool AllowDestructionOfPooledItems => allowDestructionOfPooledItems;

    public void SetDefaultPoolSize(int poolSize) => defaultPoolSize = poolSize;
    public void SetDespawnOnSceneUnload(bool shouldDespawn) => despawnOnSceneUnload = shouldDespawn;
}
