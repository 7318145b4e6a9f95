/*
 * Answers the game's backend calls from a database file in its folder. For each request it reads
 * the body, opens an AccountBook, lets BackendRequest decide, and commits before it replies.
 */
using System.Net;
using Engine.Running;
using Game.Accounts.Backend;
using Services.StandIns;

namespace Services.Backend;

/// <summary>The backend of accounts, saved games and friends, in a database that several games can share.</summary>
public sealed class BackendStandIn : HttpStandIn
{
    private readonly Lock answering = new();
    private bool isClosed;

    protected override async Task<HttpResponseMessage> Answer(HttpRequestMessage request)
    {
        string text = request.Content == null ? "" : await request.Content.ReadAsStringAsync();
        lock (answering)
        {
            if (isClosed) return new(HttpStatusCode.ServiceUnavailable);
            using AccountBook book = new(Path.Combine(Folder, "accounts.db"), Clock.UtcNow);
            BackendReply reply = new BackendRequest(book, JsonValues.Read(text) as Dictionary<string, object> ?? [])
                .Answer(request.Method.Method, request.RequestUri.PathAndQuery, request.Headers.Authorization?.Parameter);
            // Reached only if the rules did not throw; otherwise the book is disposed uncommitted
            // and nothing of the request stays.
            book.Commit();
            return Json(reply.Json, reply.Status);
        }
    }

    protected override void OnAssetDestroyed()
    {
        base.OnAssetDestroyed();
        // Taking the lock waits for a request in progress; later ones get 503 and leave the
        // database closed.
        lock (answering) isClosed = true;
    }
}
