/*
 * Sends the game's requests to the backend over one shared connection and turns each reply into a
 * typed answer. A request method builds its path or JSON body, awaits SendAsync, and maps the
 * reply's status and body to a result, so most refusals come back as values with a reason. The
 * session token lives on the connection: linking needs one there, and an unauthorized reply to the
 * index request clears it. Stored entries and packages are read against the ids of the registered
 * participants.
 */
using System.Net;
using static Game.Accounts.Backend.VaultraResponse;

namespace Game.Accounts.Backend;

/// <summary>What came of a link. The other account's entry and logins come with a conflict.</summary>
internal sealed class LinkReply(VaultraResponse<AccountLinkingResult> response)
{
    public VaultraResponse<AccountLinkingResult> Response { get; } = response;
    public DataInfo RemoteData { get; init; }
    public string[] LinkedProviders { get; init; }
    /// <summary>
    /// Set on success as well as on a conflict; null after any other refusal.
    /// </summary>
    public string RefreshToken { get; init; }
}

/// <summary>What came of a write: why it failed, or whether it was refused, with the backend's entry if that could be read.</summary>
internal readonly record struct StoreReply(string Failure, bool IsConflict = false, DataInfo Index = null);

/// <summary>The backend's eight requests: what is sent, and what each reply means. It touches no state of the game.</summary>
internal sealed class VaultraRequests(VaultraConnection connection, Participants participants, string deviceId)
{
    /// <summary>
    /// The session is non-null exactly when the result is Success. The method does not itself put
    /// the new token on the connection; the caller gets the session to act on.
    /// </summary>
    public async Task<(VaultraResponse<NewSessionResult> Response, NewSession Session)> RequestSessionAsync(Login login)
    {
        string body = JsonValues.WriteObject(
            ("realm", login.Type.ToRealm()), ("issue_to", deviceId), ("options", login.Options ?? []), ("credentials", login.Token));
        Reply reply = await connection.SendAsync(HttpMethod.Post, "session", body).ConfigureAwait(false);
        if (!reply.IsSuccess) return (Failed(FailureOfSession(reply), reply.Reason), null);
        (NewSession session, string error) = NewSession.ReadNewSessionResponse(reply.Body);
        // A successful status is not enough: a body that yields no session becomes
        // InvalidResponse, with the reader's error as the reason.
        return (session != null ? Succeeded(NewSessionResult.Success) : Failed(NewSessionResult.InvalidResponse, error), session);
    }

    /// <summary>Fails with an error when the reply is JSON but no object.</summary>
    public async Task<LinkReply> RequestLinkLoginAsync(Login login, bool forced)
    {
        // This check and the next answer without sending anything, so a missing session or a guest
        // login costs no request.
        if (connection.SessionToken == null)
            return Refused(AccountLinkingResult.MustCreateSessionFirst, "Cannot request to link login without first creating the base session.");
        if (login.Type == LoginType.Guest) return Refused(AccountLinkingResult.Forbidden, "Cannot link guest/debug vaultra accounts.");

        string body = JsonValues.WriteObject(("provider", login.Type.ToRealm()), ("credentials", login.Token ?? ""));
        Reply reply = await connection.SendAsync(Write(forced), "link", body).ConfigureAwait(false);
        // Comes before the body is parsed, so nothing in an unverified reply is read, whatever its
        // status.
        if (reply.IsUnverified) return Refused(AccountLinkingResult.Forbidden, reply.Reason);
        // A body that reads as null becomes an empty set of members, so the status below still
        // decides. A JSON array or number throws here, even when the status is already a failure.
        Dictionary<string, object> members = JsonValues.Read(reply.Body) switch
        {
            null => [],
            Dictionary<string, object> read => read,
            _ => throw new InvalidDataException("The backend's reply to a link is no object."),
        };
        if (reply.IsSuccess) return new(Succeeded(AccountLinkingResult.Success)) { RefreshToken = members.GetString("refresh-token") };
        // The order of the two Conflict arms matters. A 409 with an empty body means this user
        // already has a login of that type, and ends as Forbidden; a 409 with a body means the
        // login belongs to another user, and its members are read. A reply without a status falls
        // to the last arm.
        return reply.Status switch
        {
            HttpStatusCode.Conflict when reply.Body == "" => Refused(
                AccountLinkingResult.Forbidden, $"User already has a login of this type associated -- cannot link with another {login.Type} account."),
            HttpStatusCode.Conflict => ReadLinkConflict(members),
            HttpStatusCode.Unauthorized => Refused(AccountLinkingResult.InvalidToken, "Invalid or missing session token."),
            _ => Refused(AccountLinkingResult.Failed, reply.Reason),
        };
    }

    /// <summary>The entry of the stored snapshot; an empty one when nothing is stored.</summary>
    public async Task<VaultraResponse<DataInfo>> GetDataInfoAsync()
    {
        Reply reply = await connection.SendAsync(HttpMethod.Get, "store?index=true").ConfigureAwait(false);
        // Must precede the general failure check: a 404 is a success with an empty entry, which
        // lets callers tell "nothing stored" from a null result, "could not ask".
        if (reply.Status == HttpStatusCode.NotFound) return Succeeded(new DataInfo());
        // Goes on to the next line, so the caller still gets a failure. Until a new token is set,
        // RequestLinkLoginAsync answers MustCreateSessionFirst.
        if (reply.Status == HttpStatusCode.Unauthorized) connection.SessionToken = null; // the backend has forgotten it, so the game logs in again
        if (!reply.IsSuccess) return Failed<DataInfo>(null, reply.Reason);
        if (JsonValues.Read(reply.Body) is not Dictionary<string, object> members) return Failed<DataInfo>(null, "Invalid response format.");
        return ReadIndex(members) is { } index ? Succeeded(index) : Failed<DataInfo>(null, "Invalid response -- invalid index format.");
    }

    /// <summary>The stored snapshot; one without its game state when that cannot be read.</summary>
    public async Task<VaultraResponse<SavedData>> GetDataAsync()
    {
        Reply reply = await connection.SendAsync(HttpMethod.Get, "store").ConfigureAwait(false);
        // Passes the connection's own reason on only when there was no status at all. Unlike in
        // GetDataInfoAsync, a 404 is a failure here.
        if (!reply.IsSuccess) return Failed<SavedData>(null, reply.Status == null ? reply.Reason : "Failed to get data from server!");
        return SnapshotEncoding.ReadPackage(reply.Body, participants.Ids) is { } stored
            ? Succeeded(stored)
            : Failed<SavedData>(null, "Failed to read received data package!");
    }

    public async Task<StoreReply> SaveDataAsync(SavedData snapshot, bool forced)
    {
        Reply reply = await connection.SendAsync(Write(forced), "store", SnapshotEncoding.CreatePackage(snapshot)).ConfigureAwait(false);
        // A conflict is let through because its body can carry the backend's entry. A 500 ends
        // here with a reason, while a 409 goes on and returns no Failure but IsConflict true.
        if (!reply.IsSuccess && reply.Status != HttpStatusCode.Conflict) return new(reply.Reason);
        // An unreadable body only leaves Index null; it does not turn a finished write into a
        // failure.
        return new(null, !reply.IsSuccess, JsonValues.Read(reply.Body) is Dictionary<string, object> members ? ReadIndex(members) : null);
    }

    public async Task<VaultraResponse<FriendsInfo>> GetFriendsAsync()
    {
        Reply reply = await connection.SendAsync(HttpMethod.Get, "friends").ConfigureAwait(false);
        // No friends list counts as a success built from null; otherwise the body is handed over
        // unparsed.
        if (reply.Status == HttpStatusCode.NotFound) return Succeeded(new FriendsInfo(null));
        return reply.IsSuccess ? Succeeded(new FriendsInfo(reply.Body)) : Failed<FriendsInfo>(null, reply.Reason);
    }

    /// <summary>
    /// The verb alone tells the backend whether to force: path and body are the same either way.
    /// </summary>
    private static HttpMethod Write(bool forced) => forced ? HttpMethod.Post : HttpMethod.Put;

    /// <summary>
    /// The first match wins, so an unverified reply is InvalidResponse even with a 401. A reply
    /// without a status, or with one not listed, such as 500, gives Failed.
    /// </summary>
    private static NewSessionResult FailureOfSession(Reply reply) => reply switch
    {
        { IsUnverified: true } => NewSessionResult.InvalidResponse,
        { Status: HttpStatusCode.Unauthorized } => NewSessionResult.InvalidToken,
        { Status: HttpStatusCode.Forbidden } => NewSessionResult.Forbidden,
        { Status: HttpStatusCode.NotFound } => NewSessionResult.UnlinkedAccount,
        _ => NewSessionResult.Failed,
    };

    private static LinkReply Refused(AccountLinkingResult result, string reason) => new(Failed(result, reason));

    private LinkReply ReadLinkConflict(Dictionary<string, object> members)
    {
        // An "index" that is present but null means the other account has stored nothing, and
        // gives an empty entry. A missing key goes to ReadIndex instead, and a null from there
        // refuses the link below.
        DataInfo remote = members.TryGetValue("index", out object index) && index == null ? new() : ReadIndex(members);
        // Checks each link before the Cast further down, which would throw on anything but a
        // string. An empty list passes; a null item does not.
        if (remote == null || members.GetValueOrDefault("links") is not List<object> links || !links.TrueForAll(static link => link is string))
            return Refused(AccountLinkingResult.Failed, "There was a conflict linking the login but can't read remote data");
        return new(Failed(AccountLinkingResult.Conflict, "Account to be linked with already associated with another user."))
        {
            RemoteData = remote,
            LinkedProviders = [.. links.Cast<string>()],
            RefreshToken = members.GetString("refresh-token"),
        };
    }

    private DataInfo ReadIndex(Dictionary<string, object> members) => SnapshotEncoding.ReadIndexInfo(members.GetValueOrDefault("index"), participants.Ids);
}
