using Game.Persistence;

namespace Game.Accounts.Apple;

/// <summary>The valid credentials that this device has seen, and which of them is the current one.</summary>
internal sealed class CredentialStore
{
    private const string Domain = "KVAppleSignIn", CurrentUserKey = "currentUserId";

    private readonly Dictionary<string, Credential> cache = [];

    public Credential Current => GetCredential(PersistenceService.Get<string>(CurrentUserKey, Domain, PersistenceScope.Device));

    public Credential GetCredential(string userId)
    {
        if (string.IsNullOrEmpty(userId)) return null;
        if (cache.TryGetValue(userId, out Credential cached)) return cached;
        Credential stored = PersistenceService.Get<CredentialData>(userId, Domain, PersistenceScope.Device)?.GetCredential();
        return stored is { IsValid: true } ? cache[userId] = stored : null;
    }

    /// <summary>Adds it to what is known of its user.</summary>
    public void Update(Credential credential)
    {
        if (credential is not { IsValid: true }) return;
        Credential merged = cache[credential.UserId] = GetCredential(credential.UserId) ?? new();
        merged.UpdateFrom(credential);
        PersistenceService.Set(merged.UserId, CredentialData.From(merged), Domain, PersistenceScope.Device);
    }

    /// <summary>Adds it to what is known of its user, who is the current one from now on.</summary>
    public void MakeCurrent(Credential credential)
    {
        Update(credential);
        if (credential.IsValid) PersistenceService.Set(CurrentUserKey, credential.UserId, Domain, PersistenceScope.Device);
    }

    public void ForgetCurrent() => PersistenceService.Delete(CurrentUserKey, Domain, PersistenceScope.Device);
}
