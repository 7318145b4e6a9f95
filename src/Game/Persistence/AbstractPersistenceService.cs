using System.Buffers;
using Game.Core;
using Game.Users;

namespace Game.Persistence;

/// <summary>What all stores share: the names of scopes and domains, and the upkeep that goes past single values.</summary>
public abstract class AbstractPersistenceService : DataAsset, IPersistenceService, IServiceImplementation
{
    protected const string DeviceScope = "d";
    protected const string UserScopePrefix = "u";

    private static readonly SearchValues<char> unsafeInFileName = SearchValues.Create(['/', '\\', .. Path.GetInvalidFileNameChars()]);

    /// <summary>The version of the game's stored data, or -1 before it is first set.</summary>
    public abstract int DataVersion { get; set; }

    public abstract T Get<T>(string key, string domain = null, PersistenceScope scope = PersistenceScope.User, string userId = null, T defaultValue = default);

    /// <summary>The domains that hold data in a scope.</summary>
    public abstract IReadOnlyCollection<string> GetDomains(PersistenceScope scope, string userId);

    public abstract IReadOnlyCollection<string> GetDomainKeys(string domain, PersistenceScope scope, string userId);

    public abstract IReadOnlyCollection<string> GetPersistedUserIds();

    public abstract void Set<T>(string key, T value, string domain = null, PersistenceScope scope = PersistenceScope.User, string userId = null);

    public abstract void Delete(string key, string domain = null, PersistenceScope scope = PersistenceScope.User, string userId = null);

    /// <summary>Deletes all keys of a domain in one scope, also when its file cannot be read.</summary>
    public abstract void DeleteDomain(string domain, PersistenceScope scope, string userId);

    public T? GetNullableValue<T>(string key, string domain = null, PersistenceScope scope = PersistenceScope.User,
        string userId = null, T defaultValue = default)
        where T : struct => Get<T?>(key, domain, scope, userId, defaultValue);

    public virtual void SetAsideAsDamaged(string domain, PersistenceScope scope, string userId, string reason) => DeleteDomain(domain, scope, userId);

    public virtual bool WriteNow() => true;

    public virtual void SetSelfAsImplementation() => PersistenceService.Implementation = this;

    public virtual void OnSetAsImplementation(object previousImplementation) { }

    public virtual void OnRemovedAsImplementation() { }

    protected static string GetScopeName(PersistenceScope scope, string userId) =>
        scope == PersistenceScope.User ? GetUserScopeName(userId) : DeviceScope;

    /// <summary>No id at all means the current user; an empty one means nobody.</summary>
    protected static string GetUserScopeName(string userId)
    {
        userId ??= UserService.User?.UserId;
        if (string.IsNullOrEmpty(userId)) return UserScopePrefix + "_";
        if (userId.AsSpan().ContainsAny(unsafeInFileName) || userId.Contains(".."))
            throw new ArgumentException("This user id cannot be part of a file name, so nothing can be stored for it.", nameof(userId));
        return UserScopePrefix + userId;
    }

    protected static string GetUserIdFromScopeName(string scopeName) =>
        scopeName.StartsWith(UserScopePrefix, StringComparison.Ordinal) ? scopeName[UserScopePrefix.Length..] : null;

    protected static string GetSanitizedDomain(string domain) => string.IsNullOrEmpty(domain) ? "_" : domain;
}
