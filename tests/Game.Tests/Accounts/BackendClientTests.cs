/*
 * Checks what the backend client sends when it logs in or links a login, and what it concludes
 * from each answer. A test queues answers with Reply, each a status and a body, calls
 * VaultraService, and compares Requests and Sent, where Sent pairs each body with its
 * authorization header. Answers are used up in order and the records start afresh with a new
 * script, so LogIn has to come before the Reply whose traffic is checked. The last test uses a
 * real TLS socket instead, because a certificate is judged before there is any request to record.
 */
using System.Net;
using System.Net.Security;
using System.Net.Sockets;
using System.Security.Cryptography;
using System.Security.Cryptography.X509Certificates;
using Game.Accounts.Backend;
using Game.Core;
using Game.Persistence;
using Game.Users;
using Xunit;

namespace Game.Tests.Accounts;

/// <summary>Sessions and links, as they go over the wire.</summary>
public sealed class BackendClientTests : ScriptedBackend
{
    /// <summary>
    /// Five times 2^20 equal letters pack into a very small text, so the limit has to apply to what
    /// unpacking yields, not to the size of the reply.
    /// </summary>
    [Fact]
    public void ASmallReplyDoesNotFillTheMemory() =>
        Assert.Throws<InvalidDataException>(static () => SnapshotEncoding.Decode(SnapshotEncoding.Encode(new string('a', 5 << 20))));

    [Fact]
    public void AGuestComesBackWithTheLoginTokenAndALoginFallsBackOnIt()
    {
        string device = DeviceInfo.UniqueId;
        LogIn();
        Assert.Equal(["POST /v1.0/session"], Requests);
        Assert.Equal(($$$"""{"realm":"guest","issue_to":"{{{device}}}","options":{}}""", null), Sent[0]);

        // The Facebook proof meets a 500, so the client tries once more as a guest, with the login
        // token l-ann that the first session brought. The options go along both times.
        Reply((500, ""), (200, Session()));
        Assert.True(Await(VaultraService.CreateSessionAsync(LoginType.Facebook, "proof", new() { ["name"] = "Ann" })).Success);
        Assert.Equal(
            [
                ($$"""{"realm":"facebook","issue_to":"{{device}}","options":{"name":"Ann"},"credentials":"proof"}""", null),
                ($$"""{"realm":"guest","issue_to":"{{device}}","options":{"name":"Ann"},"credentials":"l-ann"}""", null),
            ], Sent);
        // The realm that was asked for is kept, although the guest login opened the session.
        Assert.Equal("facebook", PersistenceService.Get<string>("urealm", "vaultra"));

        // A 404 is an answer, not a breakdown: it means an unlinked account, and no guest attempt
        // follows. The earlier session is gone too, as the refused sync shows.
        Reply((404, ""));
        Assert.Equal(NewSessionResult.UnlinkedAccount, Await(VaultraService.CreateSessionAsync(LoginType.Facebook, "proof")).Result);
        Assert.Equal("Must create session before trying to sync to Vaultra.", Await(VaultraService.SyncAsync(null)).Reason);
    }

    /// <summary>
    /// Status 0 plays a cut connection. The fields are checked in the order of the rows, so each
    /// body is sound up to the one at fault. 4000000000 exceeds the largest 32-bit integer,
    /// 2147483647, and a uid must be fit for a file name.
    /// </summary>
    [Theory]
    [InlineData(0, "", NewSessionResult.Failed, "Connection failed:cut")]
    [InlineData(401, "", NewSessionResult.InvalidToken, "Unauthorized")]
    [InlineData(402, "", NewSessionResult.Failed, "Payment Required")]
    [InlineData(403, "", NewSessionResult.Forbidden, "Forbidden")]
    [InlineData(200, "[]", NewSessionResult.InvalidResponse, "Result is not a valid dict<str,str>")]
    [InlineData(200, """{"session-token":7}""", NewSessionResult.InvalidResponse, "Session Token missing")]
    [InlineData(200, """{"session-token":"s"}""", NewSessionResult.InvalidResponse, "Login Token missing")]
    [InlineData(200, """{"session-token":"s","login-token":"l"}""", NewSessionResult.InvalidResponse, "session expiration missing")]
    [InlineData(200, """{"session-token":"s","login-token":"l","session-token-expire":4000000000}""", NewSessionResult.InvalidResponse, "32-bit integer")]
    [InlineData(200, """{"session-token":"s","login-token":"l","session-token-expire":9,"uid":"../d"}""", NewSessionResult.InvalidResponse, "file name")]
    [InlineData(200, """{"session-token":"s","login-token":"l","session-token-expire":9,"uid":"<150 é>"}""", NewSessionResult.InvalidResponse, "file name")]
    [InlineData(200, """{"session-token":"s","login-token":"l","session-token-expire":9}""", NewSessionResult.Success, "")]
    public void EachReplyToALoginHasItsMeaning(int status, string body, NewSessionResult result, string reason)
    {
        // An attribute takes constants only, so the long uid is filled in here: 150 letters that
        // need 300 bytes in UTF-8.
        Reply((status, body.Replace("<150 é>", new string('é', 150))));
        VaultraResponse<NewSessionResult> response = Await(VaultraService.CreateSessionAsync(LoginType.Guest));
        // No user appears even in the row that succeeds, because its body has no uid.
        Assert.Equal((result, null), (response.Result, UserService.User));
        Assert.EndsWith(reason, response.Reason);
    }

    /// <summary>
    /// A 409 with a body describes the account that owns the login. If it can be read, as in the
    /// last row, the player is asked, and Link answers with Cancel.
    /// </summary>
    [Theory]
    [InlineData(401, "", AccountLinkingResult.InvalidToken, "Invalid or missing session token.")]
    [InlineData(502, "<html>", AccountLinkingResult.Failed, "Bad Gateway")]
    [InlineData(409, "", AccountLinkingResult.Forbidden, "cannot link with another Facebook account.")]
    [InlineData(409, """{"links":[]}""", AccountLinkingResult.Failed, "can't read remote data")]
    [InlineData(409, """{"index":null,"links":[1]}""", AccountLinkingResult.Failed, "can't read remote data")]
    [InlineData(409, """{"index":null,"links":[]}""", AccountLinkingResult.Failed, "Did not resolve conflict!")]
    public void ALinkThatIsRefusedLeavesTheSession(int status, string body, AccountLinkingResult result, string reason)
    {
        Assert.Equal(AccountLinkingResult.MustCreateSessionFirst, Link(LoginType.Guest).Result);
        LogIn();
        Assert.Equal(AccountLinkingResult.Forbidden, Link(LoginType.Guest).Result);
        Reply((status, body));
        VaultraResponse<AccountLinkingResult> response = Link(LoginType.Facebook);
        Assert.Equal(("""{"provider":"facebook","credentials":"proof"}""", "Bearer s-ann"), Assert.Single(Sent));
        // Even a 401 leaves the session in place here, whereas a 401 to a sync ends it.
        Assert.Equal((result, true), (response.Result, VaultraService.HasSession));
        Assert.EndsWith(reason, response.Reason);
    }

    /// <summary>
    /// After either choice the client needs a new session. If that is refused, the result depends
    /// on the choice: Busy once the login was taken over, Failed if the other account was to be
    /// followed.
    /// </summary>
    [Theory]
    [InlineData(ResolveConflictResult.KeepLocal, 200, AccountLinkingResult.Success)]
    [InlineData(ResolveConflictResult.KeepLocal, 401, AccountLinkingResult.Busy)]
    [InlineData(ResolveConflictResult.KeepRemote, 200, AccountLinkingResult.Success)]
    [InlineData(ResolveConflictResult.KeepRemote, 401, AccountLinkingResult.Failed)]
    public void ALoginThatHasAnOwnerIsTakenOverOrFollowed(ResolveConflictResult choice, int sessionStatus, AccountLinkingResult result)
    {
        LogIn();
        Reply((409, Stored(9, "cloud").Replace("\"data\"", "\"links\":[\"facebook\"],\"data\"")));
        // Taking the login over costs one more request, so its answer must be queued before the
        // one for the session.
        if (choice == ResolveConflictResult.KeepLocal) Reply((200, ""));
        Reply((sessionStatus, Session("bob")));
        Assert.Equal(result, Await(VaultraService.LinkLoginAsync(LoginType.Facebook, "proof", (_, remote, providers, answer) =>
        {
            Assert.Equal(("cloud", 7, "facebook"), (remote.Digest, remote.GetDataVersion("purse"), Assert.Single(providers)));
            // The link is still waiting for its answer, so a sync has to end at once as Busy. If
            // it waited for the link instead, reading Result here would block for ever.
            Assert.Equal(SyncResult.Busy, VaultraService.SyncAsync(null).Result.Result);
            answer(choice);
        })).Result);
        string[] takeOver = choice == ResolveConflictResult.KeepLocal ? ["POST /v1.0/link"] : [];
        Assert.Equal(["PUT /v1.0/link", .. takeOver, "POST /v1.0/session"], Requests);
    }

    [Fact]
    public void AnAppleTokenIsSentOnceAndThenItsRefreshToken()
    {
        LogIn();
        // The link's reply carries a refresh token, and the login that follows must present that
        // instead of the first proof.
        Reply((200, """{"refresh-token":"again"}"""), (200, Session()));
        Assert.True(Link(LoginType.Apple).Success);
        Assert.Equal(["proof", "again"], Sent.Select(static sent => ((Dictionary<string, object>)JsonValues.Read(sent.Body))["credentials"]));
    }

    [Fact]
    public void NoTokenGoesToAServerThatIsNotTrusted()
    {
        // An address without TLS is not accepted, so the client behaves as if it had none.
        VaultraService.SetURL("http://backend.invalid");
        Assert.EndsWith("URL was not set.", Await(VaultraService.CreateSessionAsync(LoginType.Guest)).Reason);

        using ECDsa key = ECDsa.Create();
        using X509Certificate2 certificate = new CertificateRequest("CN=localhost", key, HashAlgorithmName.SHA256)
            .CreateSelfSigned(DateTimeOffset.Now.AddDays(-1), DateTimeOffset.Now.AddDays(1));
        using TcpListener server = new(IPAddress.Loopback, 0);
        // Port 0 lets the system choose, and LocalEndpoint shows the chosen port only once the
        // listener has started.
        server.Start();
        VaultraService.SetURL($"https://{server.LocalEndpoint}");
        // The first pin does not match the certificate's key. The second does, but a matching pin
        // must not make up for a certificate without a trusted issuer.
        foreach ((string pin, string reason) in new[] { ("another", "Invalid response -- Unverified"),
            (Convert.ToBase64String(certificate.GetPublicKey()), "Connection") })
        {
            // The server has to accept in the background, since this thread waits for the client.
            Task<int> received = Task.Run(() => BytesReceived(server, certificate));
            ((DefaultVaultraService)VaultraService.Implementation).SetPublicKeyForPinning(pin);
            Assert.StartsWith(reason, Await(VaultraService.CreateSessionAsync(LoginType.Facebook, "proof")).Reason); // the right key, signed by nobody
            Assert.Equal(0, Await(received));
        }
    }

    /// <summary>
    /// Counts what arrives after the handshake. A client that refuses the certificate ends in an
    /// exception or a closed stream, and both give 0.
    /// </summary>
    private static int BytesReceived(TcpListener server, X509Certificate2 certificate)
    {
        using SslStream stream = new(server.AcceptTcpClient().GetStream());
        try
        {
            stream.AuthenticateAsServer(certificate);
            return stream.Read(new byte[100]);
        }
        catch (Exception refusal) when (refusal is IOException or System.Security.Authentication.AuthenticationException)
        {
            return 0;
        }
    }

    private VaultraResponse<AccountLinkingResult> Link(LoginType type) =>
        Await(VaultraService.LinkLoginAsync(type, "proof", static (_, _, _, answer) => answer(ResolveConflictResult.Cancel)));
}
