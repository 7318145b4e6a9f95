using Game.Core;
using Game.Persistence;
using Game.Users;

namespace Game.Accounts.Backend;

/// <summary>The session with the backend, and what the device remembers of its user from run to run.</summary>
internal sealed class BackendSession
{
    public const string PersistenceDomain = "vaultra";
    // Kept for the device.
    private const string UserIDKey = "u", RefreshTokenKey = "rt", LastProvidedTokenKey = "lpt";
    private const string UserIDCopyKey = "lastUser";
    // Kept for each user.
    private const string DisplayNameKey = "dname", GDPRTokenKey = "gdpr", UserRealmKey = "urealm", LoginTokenKey = "lt";

    private static readonly TimeSpan expirationMargin = TimeSpan.FromSeconds(60);

    private readonly VaultraConnection connection;
    private readonly VaultraRequests requests;
    private readonly LastSyncedSnapshot lastSynced;
    private string userId = FindLastUser();
    private string refreshToken = GetForDevice(RefreshTokenKey);
    private string lastTokenProvided = GetForDevice(LastProvidedTokenKey);
    private DateTime sessionExpirationDate;

    /// <summary>Makes the device's last user the current one, before any request.</summary>
    public BackendSession(VaultraConnection connection, VaultraRequests requests, LastSyncedSnapshot lastSynced)
    {
        (this.connection, this.requests, this.lastSynced) = (connection, requests, lastSynced);
        UserService.User = new VaultraUser(userId, GetForUser(DisplayNameKey), GetForUser(UserRealmKey), GetForUser(GDPRTokenKey));
    }

    /// <summary>Gives up the present session for a new one. If the login cannot be tried, the last user goes on as a guest.</summary>
    public async Task<VaultraResponse<NewSessionResult>> CreateAsync(Login login)
    {
        connection.SessionToken = null;
        string previousToken = userId != null && GetForUser(LoginTokenKey) is { Length: > 0 } stored ? stored : null;
        (var response, NewSession session) = await requests.RequestSessionAsync(login.With(CredentialsOf(login) ?? previousToken));
        if (previousToken != null && response is { Success: false, Result: not (NewSessionResult.InvalidToken or NewSessionResult.UnlinkedAccount) })
            (response, session) = await requests.RequestSessionAsync(new(LoginType.Guest, previousToken, login.Options));
        if (!response.Success) return response;

        NoteProvided(login);
        UpdateDataFromNewSession(session, login.Type.ToRealm());
        await lastSynced.LoadAsync(userId ?? "");
        return response;
    }

    /// <summary>Whoever goes on afterwards finds out by themselves whether it worked.</summary>
    public Task RenewIfDueAsync() =>
        connection.SessionToken != null && Clock.UtcNow + expirationMargin > sessionExpirationDate ? CreateAsync(new(LoginType.Guest)) : Task.CompletedTask;

    /// <summary>An Apple token serves once. From then on the backend's refresh token stands for it.</summary>
    public string CredentialsOf(Login login) => login.Type == LoginType.Apple && login.Token == lastTokenProvided ? refreshToken : login.Token;

    /// <summary>Remembers that the backend has seen this login's token, and what it gave in return.</summary>
    public void NoteProvided(Login login, string newRefreshToken = null)
    {
        if (login.Type != LoginType.Apple) return;
        lastTokenProvided = login.Token;
        if (!string.IsNullOrEmpty(newRefreshToken)) refreshToken = newRefreshToken;
    }

    /// <summary>A new user takes wallet and progress along. It is all saved within one frame, so no kill parts the user from their data.</summary>
    private void UpdateDataFromNewSession(NewSession session, string realm)
    {
        connection.SessionToken = session.Token;
        sessionExpirationDate = session.Expiration;
        if (session.UserID != userId) lastSynced.Forget(session.UserID);
        userId = session.UserID;
        UserService.User = new VaultraUser(userId, session.UserDisplayName, realm, session.GDPRToken);

        SetForDevice(UserIDKey, userId ?? "");
        Preferences.Set(UserIDCopyKey, userId ?? "");
        SetForUser(DisplayNameKey, session.UserDisplayName);
        SetForUser(GDPRTokenKey, session.GDPRToken);
        SetForUser(UserRealmKey, realm);
        SetForUser(LoginTokenKey, session.LoginToken);
        if (!string.IsNullOrEmpty(session.RefreshToken)) SetForDevice(RefreshTokenKey, refreshToken = session.RefreshToken);
        SetForDevice(LastProvidedTokenKey, lastTokenProvided);
    }

    /// <summary>
    /// Wallet and progress are found by who plays. So the note of that has a copy in another file, and if both are lost
    /// it is the user whose save the backend took last.
    /// </summary>
    private static string FindLastUser()
    {
        IEnumerable<string> known = PersistenceService.Implementation.GetPersistedUserIds().Where(static id => id is not ("_" or "@")); // nobody's
        string noted = GetForDevice(UserIDKey) ?? Preferences.Get<string>(UserIDCopyKey) ?? known.MaxBy(LastSyncedSnapshot.TimestampOf);
        return FileSystem.IsPlainName(noted) ? noted : null;
    }

    private static string GetForDevice(string key) => PersistenceService.Get<string>(key, PersistenceDomain, PersistenceScope.Device);
    private static void SetForDevice(string key, string value) => PersistenceService.Set(key, value, PersistenceDomain, PersistenceScope.Device);
    private string GetForUser(string key) => PersistenceService.Get<string>(key, PersistenceDomain, PersistenceScope.User, userId ?? "");
    private void SetForUser(string key, string value) => PersistenceService.Set(key, value, PersistenceDomain, PersistenceScope.User, userId ?? "");
}
