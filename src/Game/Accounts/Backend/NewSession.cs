/*
 * Turns the text of a login reply into a typed session, or into a message that names the first
 * thing wrong with it. Both tokens and the expiry are required; the user id, display name, GDPR
 * token and refresh token may be missing and are then null. Exactly one half of the returned pair
 * is null, so callers can test either.
 */
using Game.Core;

namespace Game.Accounts.Backend;

/// <summary>The backend's reply to a login. No record: its text form would print the tokens.</summary>
internal sealed class NewSession
{
    public string Token { get; private init; }
    public string LoginToken { get; private init; }
    public string UserID { get; private init; }
    public string UserDisplayName { get; private init; }
    public string GDPRToken { get; private init; }
    public string RefreshToken { get; private init; }
    public DateTime Expiration { get; private init; }

    /// <summary>The session, or what is wrong with the reply.</summary>
    public static (NewSession Session, string Error) ReadNewSessionResponse(string text)
    {
        if (JsonValues.Read(text) is not Dictionary<string, object> reply) return Invalid("Result is not a valid dict<str,str>");
        if (reply.GetString("session-token") is not { } token) return Invalid("Session Token missing");
        if (reply.GetString("login-token") is not { } loginToken) return Invalid("Login Token missing");
        if (!reply.TryGetValue("session-token-expire", out object expiry)) return Invalid("session expiration missing");
        // JsonValues yields an int only for a whole number that fits 32 bits, so 3000000000, 1.5
        // or a quoted number ends here.
        if (expiry is not int seconds) return Invalid("session expiration is not a 32-bit integer");
        // An empty id is treated like a missing one and doesn't make the reply invalid.
        string userId = reply.GetString("uid") is { Length: > 0 } uid ? uid : null;
        // Saved data is stored by user id, so an id that isn't a plain file name is refused before
        // it can reach a path.
        if (userId != null && !FileSystem.IsPlainName(userId)) return Invalid("the user id cannot be part of a file name");
        return (new()
        {
            Token = token,
            LoginToken = loginToken,
            UserID = userId,
            UserDisplayName = reply.GetString("display-name"),
            GDPRToken = reply.GetString("gdpr-token"),
            RefreshToken = reply.GetString("refresh-token"),
            Expiration = DateTime.UnixEpoch.AddSeconds(seconds),
        }, null);
    }

    private static (NewSession, string) Invalid(string what) => (null, "Invalid response -- " + what);
}
