/*
 * Hands each call on to whichever store Implementation holds at that moment, so a caller needs no
 * reference to one. Nothing is kept here: once a store is replaced, the next call reaches the new
 * one.
 */
using Game.Core;

namespace Game.Persistence;

/// <summary>The current store of what outlives a run.</summary>
public static class PersistenceService
{
    public static IPersistenceService Implementation
    {
        get => ServiceProvider<IPersistenceService, LocalPersistenceService>.Implementation;
        set => ServiceProvider<IPersistenceService, LocalPersistenceService>.Implementation = value;
    }

    /// <inheritdoc cref="IPersistenceService.Get"/>
    public static T Get<T>(string key, string domain = null, PersistenceScope scope = PersistenceScope.User, string userId = null, T defaultValue = default) =>
        Implementation.Get(key, domain, scope, userId, defaultValue);

    /// <summary>
    /// T? is a Nullable here, so the result can say that there is no value, where Get&lt;int&gt;
    /// would give 0 for a missing key.
    /// </summary>
    public static T? GetNullableValue<T>(string key, string domain = null, PersistenceScope scope = PersistenceScope.User,
        string userId = null, T defaultValue = default)
        where T : struct => Implementation.GetNullableValue(key, domain, scope, userId, defaultValue);

    /// <inheritdoc cref="IPersistenceService.Set"/>
    public static void Set<T>(string key, T value, string domain = null, PersistenceScope scope = PersistenceScope.User, string userId = null) =>
        Implementation.Set(key, value, domain, scope, userId);

    /// <summary>
    /// LocalPersistenceService and VolatilePersistenceService ignore a missing key, and treat Set
    /// with null as this call.
    /// </summary>
    public static void Delete(string key, string domain = null, PersistenceScope scope = PersistenceScope.User, string userId = null) =>
        Implementation.Delete(key, domain, scope, userId);

    /// <inheritdoc cref="IPersistenceService.WriteNow"/>
    public static bool WriteNow() => Implementation.WriteNow();
}
