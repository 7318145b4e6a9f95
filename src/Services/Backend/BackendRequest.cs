/*
 * Decides what one HTTP request does to the account book and which status and JSON it gets. Answer
 * lets a session be opened without a token, and for all else first finds the bearer of the session
 * token, then picks the handler by method and path. For links and saves, PUT yields to what is
 * already there, while POST forces its way. Handlers change the book but do not commit it; that is
 * left to the caller.
 */
using System.Net;
using Engine.Content;
using Game.Accounts.Backend;
using Services.SocialNetwork;

namespace Services.Backend;

/// <summary>A status, and JSON or nothing.</summary>
internal readonly struct BackendReply(HttpStatusCode status, string json = "")
{
    public HttpStatusCode Status { get; } = status;
    public string Json { get; } = json;

    public static implicit operator BackendReply(HttpStatusCode status) => new(status);
}

/// <summary>The backend's rules: what it makes of one request.</summary>
internal sealed class BackendRequest(AccountBook book, Dictionary<string, object> body)
{
    private const string SessionToken = "session", LoginToken = "login", Social = "facebook";
    private static readonly TimeSpan sessionLife = TimeSpan.FromHours(1), loginLife = TimeSpan.FromDays(365);

    public BackendReply Answer(string method, string pathAndQuery, string token)
    {
        if ((method, pathAndQuery) is ("POST", "/v1.0/session")) return OpenSession();
        // Comes before the routes, so even an unknown path gives 401 without a valid session. A
        // login token does not pass here, since its kind differs.
        if (book.BearerOf(SessionToken, token) is not { } bearer) return HttpStatusCode.Unauthorized;
        return (method, pathAndQuery) switch
        {
            ("PUT" or "POST", "/v1.0/link") => Link(bearer, forced: method == "POST"),
            ("GET", "/v1.0/store?index=true") => Read(bearer, withData: false),
            ("GET", "/v1.0/store") => Read(bearer, withData: true),
            ("PUT" or "POST", "/v1.0/store") => Write(bearer, forced: method == "POST"),
            ("GET", "/v1.0/friends") => ListFriends(bearer),
            _ => HttpStatusCode.NotFound,
        };
    }

    private BackendReply OpenSession()
    {
        if (body.GetString("issue_to") is not { Length: > 0 } device) return HttpStatusCode.BadRequest;
        string realm = body.GetString("realm"), credentials = body.GetString("credentials");
        if (realm == "guest") // who has lost their token, or holds another backend's, is known by the device alone
            return SessionFor(new(book.BearerOf(LoginToken, credentials)?.Account ?? book.AccountOn(device) ?? book.AddAccount(), device));
        if (Identify(realm, credentials) is not { } person) return HttpStatusCode.Unauthorized;
        // 401 means that the credentials name nobody, 404 that the person is known but linked to
        // no account yet.
        return book.OwnerOf(realm, person.Id) is { } owner ? SessionFor(new(owner, device)) : HttpStatusCode.NotFound;
    }

    private BackendReply SessionFor(Bearer bearer)
    {
        // Remembers the account for this device, so that a guest who comes back without a valid
        // login token gets it again.
        book.PutOn(bearer.Device, bearer.Account);
        return Ok(
            ("session-token", book.Issue(SessionToken, bearer, book.Now + sessionLife)),
            ("session-token-expire", (book.Now + sessionLife).ToUnixTimeSeconds()),
            ("login-token", book.Issue(LoginToken, bearer, book.Now + loginLife)),
            ("uid", bearer.Account),
            ("display-name", PersonBehind(bearer.Account)?.Name),
            ("gdpr-token", book.ConsentTokenOf(bearer.Account)));
    }

    private BackendReply Link(Bearer bearer, bool forced)
    {
        string provider = body.GetString("provider");
        if (Identify(provider, body.GetString("credentials")) is not { } person) return HttpStatusCode.Forbidden;
        string owner = book.OwnerOf(provider, person.Id);
        // Linking the same person again succeeds and changes nothing.
        if (owner == bearer.Account) return Ok();
        if (owner != null && !forced)
        {
            // The other account's save and links go along with the conflict, so that the game can
            // show what it would be choosing between.
            Dictionary<string, object> other = new() { ["index"] = IndexOf(book.SaveOf(owner)), ["links"] = book.LinksOf(owner).Keys };
            return new(HttpStatusCode.Conflict, JsonValues.Write(other));
        }
        // Holds even when forced. A second person of the same provider would make LinksOf throw on
        // the duplicate key from then on.
        if (book.LinksOf(bearer.Account).ContainsKey(provider)) return HttpStatusCode.Conflict;
        // When forced, this takes the person away from the account that owned them until now.
        book.Link(provider, person.Id, bearer.Account);
        return Ok();
    }

    private BackendReply Read(Bearer bearer, bool withData) =>
        book.SaveOf(bearer.Account) is { } save ? Ok(("index", IndexOf(save)), ("data", withData ? save.Data : null)) : HttpStatusCode.NotFound;

    private BackendReply Write(Bearer bearer, bool forced)
    {
        if (body.GetString("data") is not { } data || body.GetString("metadata") is not { } metadata) return HttpStatusCode.BadRequest;
        // Only a save from another device is in the way. If A stored last, a PUT from B gets 409
        // with A's index, while a PUT from A or a POST from B overwrites it.
        if (!forced && book.SaveOf(bearer.Account) is { } present && present.Device != bearer.Device)
            return new(HttpStatusCode.Conflict, JsonValues.WriteObject(("index", IndexOf(present))));
        // Milliseconds here, whereas the session's expiry is sent in seconds.
        StoredSave save = new(bearer.Device, metadata, data, book.Now.ToUnixTimeMilliseconds());
        book.Store(bearer.Account, save);
        return Ok(("index", IndexOf(save)));
    }

    private BackendReply ListFriends(Bearer bearer)
    {
        // Friends hang on the social link, so an account without one gets 404 and not an empty
        // list.
        if (PersonBehind(bearer.Account) is not { } player) return HttpStatusCode.NotFound;
        return new(HttpStatusCode.OK, JsonValues.Write(TestAccount.All.Except([player]).Select(friend =>
            new Dictionary<string, object> { ["name"] = friend.Name, ["id"] = friend.Id, ["public_progression"] = ProgressOf(friend) })));
    }

    /// <summary>What their game has published, if anybody has played as them.</summary>
    private object ProgressOf(TestAccount person)
    {
        object found = book.SaveOf(book.OwnerOf(Social, person.Id)) is { } save ? SnapshotEncoding.Decode(save.Metadata) : null;
        // Goes down one level for each name. Where a level is missing or is no object, found turns
        // null and stays so, and the test account's own progress is used below.
        foreach (string step in new[] { "summary", "progression", "public_progression" })
            found = (found as Dictionary<string, object>)?.GetValueOrDefault(step);
        return JsonValues.Read(found as string ?? SavedForm.Write(person.Progress));
    }

    private TestAccount PersonBehind(string account) => TestAccount.WithId(book.LinksOf(account).GetValueOrDefault(Social));

    /// <summary>
    /// Any provider but the social one identifies nobody, which OpenSession answers with 401 and
    /// Link with 403.
    /// </summary>
    private static TestAccount Identify(string provider, string credentials) => provider == Social ? TestAccount.WithToken(credentials) : null;

    private static Dictionary<string, object> IndexOf(StoredSave save) =>
        save == null ? null : new() { ["d"] = save.Device, ["m"] = save.Metadata, ["t"] = save.StoredAt };

    private static BackendReply Ok(params (string, object)[] members) => new(HttpStatusCode.OK, JsonValues.WriteObject(members));
}
