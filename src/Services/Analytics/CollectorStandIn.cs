using System.Net;
using System.Security.Cryptography;
using System.Text;
using System.Text.Json.Nodes;
using Engine.Objects;
using Game.Configuration;
using Game.Core;
using Services.StandIns;

namespace Services.Analytics;

/// <summary>Adds every upload that is rightly signed to "events.jsonl", and replies with whatever stands in "reply.json".</summary>
public sealed class CollectorStandIn : HttpStandIn
{
    private const string ReplyFile = "reply.json", EmptyReply = "{ \"content\": [] }\n";

    [Field] private EnvironmentVariable environment;

    protected override async Task<HttpResponseMessage> Answer(HttpRequestMessage request)
    {
        byte[] body = await request.Content.ReadAsByteArrayAsync().ConfigureAwait(false);
        string checksum = Convert.ToBase64String(HMACSHA1.HashData(Encoding.UTF8.GetBytes(environment.Settings.HMACKey), body));
        if (!request.Headers.TryGetValues("checksum", out IEnumerable<string> given) || !given.Contains(checksum))
            return Json("{\"error\":\"The checksum does not fit the body.\"}", HttpStatusCode.Unauthorized);

        Journal.Append(Folder, "events.jsonl", Encoding.UTF8.GetString(body));
        return Json(ReadReply());
    }

    /// <summary>A mistake in the file must not make the game send everything again and again.</summary>
    private string ReadReply()
    {
        if (!File.Exists(Path.Combine(Folder, ReplyFile))) FileSystem.WriteWhole(Path.Combine(Folder, ReplyFile), EmptyReply);
        return Recall<JsonObject>(ReplyFile, []).ToJsonString();
    }
}
