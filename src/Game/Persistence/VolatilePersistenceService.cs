/*
 * Holds values in three nested concurrent dictionaries, by scope name, then sanitized domain, then
 * key. Set creates the levels it lacks, while reads and deletes only look them up and create none.
 * Nothing is serialized, so a caller that changes an object after Set also changes what Get
 * returns.
 */
using System.Collections.Concurrent;
using System.Globalization;

namespace Game.Persistence;

/// <summary>Keeps values only for as long as it lives, and as the very objects it was given. For tools and tests.</summary>
public class VolatilePersistenceService : AbstractPersistenceService
{
    private readonly ConcurrentDictionary<string, ConcurrentDictionary<string, ConcurrentDictionary<string, object>>> scopesDomainsKeys = new();

    /// <summary>
    /// Kept apart from the values, so no domain or key stands for it in the listings.
    /// </summary>
    public override int DataVersion { get; set; } = -1;

    /// <summary>A plain number, flag or text turns into another plain type where it can.</summary>
    public override T Get<T>(string key, string domain = null, PersistenceScope scope = PersistenceScope.User, string userId = null, T defaultValue = default)
    {
        if (FindDomain(domain, scope, userId) is not { } values || !values.TryGetValue(key, out object stored)) return defaultValue;
        if (stored is T value) return value;
        // Text, decimals and enums are not primitive, so a stored 5 asked for as a string gives
        // the default.
        if (!typeof(T).IsPrimitive) return defaultValue;
        try
        {
            // A stored "12" read as int gives 12, while 300 read as byte overflows and gives the
            // default. The invariant culture reads "1.5" alike whatever the language of the
            // device.
            return (T)Convert.ChangeType(stored, typeof(T), CultureInfo.InvariantCulture);
        }
        catch (Exception error) when (error is InvalidCastException or FormatException or OverflowException)
        {
            return defaultValue;
        }
    }

    public override void Set<T>(string key, T value, string domain = null, PersistenceScope scope = PersistenceScope.User, string userId = null)
    {
        if (value is null) Delete(key, domain, scope, userId);
        else scopesDomainsKeys.GetOrAdd(GetScopeName(scope, userId), _ => new()).GetOrAdd(GetSanitizedDomain(domain), _ => new())[key] = value;
    }

    /// <summary>
    /// A domain whose last key goes stays as an empty one, and GetDomains lists it until
    /// DeleteDomain.
    /// </summary>
    public override void Delete(string key, string domain = null, PersistenceScope scope = PersistenceScope.User, string userId = null) =>
        FindDomain(domain, scope, userId)?.TryRemove(key, out _);

    public override void DeleteDomain(string domain, PersistenceScope scope, string userId)
    {
        if (scopesDomainsKeys.TryGetValue(GetScopeName(scope, userId), out var domains)) domains.TryRemove(GetSanitizedDomain(domain), out _);
    }

    public override IReadOnlyCollection<string> GetDomains(PersistenceScope scope, string userId) =>
        scopesDomainsKeys.TryGetValue(GetScopeName(scope, userId), out var domains) ? [.. domains.Keys] : [];

    public override IReadOnlyCollection<string> GetDomainKeys(string domain, PersistenceScope scope, string userId) =>
        FindDomain(domain, scope, userId) is { } values ? [.. values.Keys] : [];

    /// <summary>
    /// Scope names that yield no user id are left out.
    /// </summary>
    public override IReadOnlyCollection<string> GetPersistedUserIds() =>
        [.. scopesDomainsKeys.Keys.Select(GetUserIdFromScopeName).Where(userId => !string.IsNullOrEmpty(userId))];

    private ConcurrentDictionary<string, object> FindDomain(string domain, PersistenceScope scope, string userId) =>
        scopesDomainsKeys.TryGetValue(GetScopeName(scope, userId), out var domains) && domains.TryGetValue(GetSanitizedDomain(domain), out var values)
            ? values
            : null;
}
