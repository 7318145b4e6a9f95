namespace Game.Core.Pools;

/// <summary>Called once, when the copy is made for its pool.</summary>
public interface IOnPool
{
    void OnPool();
}

/// <summary>Called each time the copy is taken from its pool, already active.</summary>
public interface IOnSpawn
{
    void OnSpawn();
}

/// <summary>Called each time the copy is given back.</summary>
public interface IOnDespawn
{
    void OnDespawn();
}
