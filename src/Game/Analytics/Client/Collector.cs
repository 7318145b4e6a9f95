using System.Text;
using Engine.Content;
using Game.Configuration;
using Game.Core.Network;

namespace Game.Analytics.Client;

/// <summary>The analytics backend as the game sees it: it takes a signed package and may answer with events of its own.</summary>
/// <param name="address">Where it is. <see cref="ApiKeyPlaceholder"/> stands for the key of the package.</param>
internal sealed class Collector(string address, string hmacKey, TallyonLogger log)
{
    private const string ApiKeyPlaceholder = "[ApiKey]";

    /// <summary>Delivers a package and gives the server's events. Throws if the package has to be sent again.</summary>
    public async Task<List<Dictionary<string, object>>> Upload(Package package, CancellationToken cancel)
    {
        string url = address.Replace(ApiKeyPlaceholder, package.ApiKey);
        if (!SharedHttp.IsPrivate(url)) throw new UriFormatException("The collector's address has to begin with https://, unless it is on this machine.");
        string body = package.BuildBody(Clock.LocalNow.Ticks);
        log.Contents($"[DEBUG] Event package is {body}");
        using HttpRequestMessage request = new(HttpMethod.Post, url)
        {
            Content = new StringContent(body, Encoding.UTF8),
            Headers = { { "Accept", "application/json" }, { "apikey", package.ApiKey }, { "checksum", Package.Checksum(body, hmacKey) } },
        };

        log.Info("[DEBUG] Making HTTP request");
        using HttpResponseMessage response = await SharedHttp.Client.SendAsync(request, cancel).ConfigureAwait(false);
        log.Info("[DEBUG] Reading server response");
        string reply = await response.Content.ReadAsStringAsync(cancel).ConfigureAwait(false);
        log.Contents($"[DEBUG] Received response {reply}");
        // Only the server's own trouble passes. What it refuses, it would refuse again.
        if ((int)response.StatusCode >= 500) throw new HttpRequestException($"The collector answered with {(int)response.StatusCode}.");
        return ReadServerEvents(reply);
    }

    private static List<Dictionary<string, object>> ReadServerEvents(string reply)
    {
        ContentNode root = ContentNode.Parse("reply", reply);
        if (root.Kind != NodeKind.Record) throw new FormatException("The reply is no JSON object.");
        return [.. (root["content"]?.Items ?? []).Where(static item => item["type"]?.Kind == NodeKind.Text).Select(PlainValue.Members)];
    }
}
