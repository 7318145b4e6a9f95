/*
 * Lets tests talk to the backend's client without a server. The constructor routes requests for
 * one host to Answer, which records each of them and hands out the next queued reply. A test calls
 * Reply to lay out the answers, starts a call on VaultraService and passes its task to Await,
 * which runs frames until it ends and checks that no reply is left over. Purse is the registered
 * participant whose data goes up and comes back.
 */
using System.Net;
using Engine.Running;
using Engine.Tests;
using Game.Accounts.Backend;
using Game.Core.Network;
using Game.Persistence;
using Game.Users;
using Xunit;

namespace Game.Tests.Accounts;

/// <summary>The backend's client alone, with one participant, against replies that a test lays out beforehand.</summary>
public abstract class ScriptedBackend : IDisposable
{
    protected const long Stamp = 1_900_000_000_000;

    private readonly Queue<(int Status, string Body)> replies = [];

    /// <summary>
    /// Names under .invalid never resolve, so a request that missed the handler would fail instead
    /// of reaching a real host.
    /// </summary>
    protected ScriptedBackend()
    {
        SharedHttp.AnswerFor("backend.invalid", Answer);
        VaultraService.SetURL("https://backend.invalid/some/path/");
        VaultraService.RegisterVaultraable(Purse);
    }

    protected TestRun Run { get; } = new();
    protected Participant Purse { get; } = new();
    /// <summary>Method and path of each request so far.</summary>
    protected List<string> Requests { get; } = [];
    protected List<(string Body, string Authorization)> Sent { get; } = [];
    /// <summary>Called as each request arrives.</summary>
    protected Action Meanwhile { get; set; }

    public void Dispose()
    {
        Run.Dispose();
        GC.SuppressFinalize(this);
    }

    /// <summary>
    /// A negative number of seconds gives a session that has already expired by the game's clock.
    /// Text in more is pasted after a value and so must begin with a comma, as in ,"a":1.
    /// </summary>
    protected static string Session(string user = "ann", double seconds = 3600, string more = "") =>
        $$"""
        {"session-token":"s-{{user}}","uid":"{{user}}","login-token":"l-{{user}}"{{more}},
         "session-token-expire":{{new DateTimeOffset(Clock.UtcNow.AddSeconds(seconds)).ToUnixTimeSeconds()}}}
        """;

    /// <summary>A snapshot with so many coins, as the backend returns it. Its digest is true unless told.</summary>
    protected static string Stored(object coins, string digest = null, long stamp = Stamp)
    {
        // The name holds a letter outside ASCII and an escaped quote, so a slip in encoding or
        // escaping changes the data.
        string data = SnapshotEncoding.Encode(JsonValues.Read($$$"""{"purse":{"coins":{{{JsonValues.Write(coins)}}},"name":"ñ\""}}"""));
        // The digest is taken over the encoded text, not over the JSON inside it.
        digest ??= SnapshotEncoding.GetMd5Hash(data);
        // The 7 differs from the 3 that Participant gives as its own version, so the two cannot be
        // confused, and no participant is registered as "stranger".
        object summary = JsonValues.Read("""{"purse":{"__vL_data_v__":7},"stranger":1}""");
        string metadata = SnapshotEncoding.Encode(new Dictionary<string, object> { ["digest"] = digest, ["summary"] = summary });
        return $$"""{"index":{"d":"other","m":"{{metadata}}","t":{{stamp}}},"data":"{{data}}"}""";
    }

    /// <summary>Status 0 is a connection that breaks.</summary>
    protected void Reply(params (int Status, string Body)[] next)
    {
        // The records start again with each call, but queued replies stay and would be served
        // before the new ones.
        Requests.Clear();
        Sent.Clear();
        foreach ((int, string) reply in next) replies.Enqueue(reply);
    }

    protected T Await<T>(Task<T> task)
    {
        // Gives up after ten seconds of real time. The frames have length 0, and GetResult throws
        // a failed task's own exception, not an AggregateException.
        Assert.True(SpinWait.SpinUntil(() =>
        {
            Run.Frame(0);
            return task.IsCompleted;
        }, 10_000));
        Assert.Empty(replies);
        return task.GetAwaiter().GetResult();
    }

    protected void LogIn(string user = "ann", double seconds = 3600)
    {
        Reply((200, Session(user, seconds)));
        Assert.True(Await(VaultraService.CreateSessionAsync(LoginType.Guest)).Success);
    }

    private async Task<HttpResponseMessage> Answer(HttpRequestMessage request, CancellationToken cancellation)
    {
        Requests.Add($"{request.Method} {request.RequestUri.PathAndQuery}");
        Sent.Add((request.Content == null ? null : await request.Content.ReadAsStringAsync(cancellation), request.Headers.Authorization?.ToString()));
        // The whole header is compared, so an added charset would fail too.
        Assert.True(request.Content == null || request.Content.Headers.ContentType.ToString() == "application/json");
        // Runs after the request is recorded and before its reply is taken. With no reply left,
        // Dequeue throws.
        Meanwhile?.Invoke();
        (int status, string body) = replies.Dequeue();
        return status == 0 ? throw new HttpRequestException("cut") : new((HttpStatusCode)status) { Content = new StringContent(body) };
    }

    protected sealed class Participant : IVaultraable
    {
        public int Coins { get; set; } = 5;
        public int RestoredVersion { get; private set; }
        public string VaultraID => "purse";
        public int VaultraDataVersion => 3;
        public string StorageDomain => "Purse";

        public Dictionary<string, object> ToVaultra() => new() { ["name"] = "ñ\"", ["coins"] = Coins };
        public Dictionary<string, object> VaultraSummary(string[] relevantEntries) => new() { ["coins"] = Coins };

        public void FromVaultra(Dictionary<string, object> data, int version)
        {
            // If "coins" is missing or not an int, the next line throws before it assigns
            // anything: Coins stays 0 and RestoredVersion keeps its former value.
            Coins = 0; // as one that fails half way would
            (Coins, RestoredVersion) = ((int)data["coins"], version);
        }

        /// <summary>
        /// Deletes only what is stored; Coins in memory stays as it was.
        /// </summary>
        public void LoseFile() => ((AbstractPersistenceService)PersistenceService.Implementation).DeleteDomain(StorageDomain, PersistenceScope.User, null);
    }
}
