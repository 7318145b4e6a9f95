namespace Game.Persistence;

public enum PersistenceScope
{
    /// <summary>Shared by everybody who plays on this device.</summary>
    Device,
    /// <summary>Each player's own.</summary>
    User,
}

/// <summary>Keeps small typed values under a key, in a named domain, for each scope. Callable from every thread.</summary>
public interface IPersistenceService
{
    /// <summary>The stored value, or the default when nothing usable is stored. Without a user id the current user is meant.</summary>
    T Get<T>(string key, string domain = null, PersistenceScope scope = PersistenceScope.User, string userId = null, T defaultValue = default);

    T? GetNullableValue<T>(string key, string domain = null, PersistenceScope scope = PersistenceScope.User, string userId = null, T defaultValue = default)
        where T : struct;

    /// <summary>Stores a value. An empty one deletes the key.</summary>
    void Set<T>(string key, T value, string domain = null, PersistenceScope scope = PersistenceScope.User, string userId = null);

    void Delete(string key, string domain = null, PersistenceScope scope = PersistenceScope.User, string userId = null);

    IReadOnlyCollection<string> GetDomainKeys(string domain, PersistenceScope scope, string userId);

    /// <summary>Everybody who has stored something on this device.</summary>
    IReadOnlyCollection<string> GetPersistedUserIds();

    /// <summary>Lets a domain begin anew whose values make no sense to their owner. A copy of it is kept.</summary>
    void SetAsideAsDamaged(string domain, PersistenceScope scope, string userId, string reason);

    /// <summary>Waits for the end of the frame and for the disk, so it is for workers that hold no lock.</summary>
    /// <returns>Whether all that the player owns is on disk.</returns>
    bool WriteNow();
}
