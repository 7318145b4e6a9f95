using System.Globalization;
using System.Net;
using System.Security.Cryptography;
using System.Text;
using System.Text.Json;
using System.Text.Json.Nodes;
using Engine.Objects;
using Game.Configuration;
using Game.Core;
using Services.StandIns;

namespace Services.Analytics;

/// <summary>
/// Adds every upload that is rightly signed to "events.jsonl", and replies with whatever stands in "reply.json".
/// Whoever has bought something hears what their purchases usually cost.
/// </summary>
public sealed class CollectorStandIn : HttpStandIn
{
    private const string ReplyFile = "reply.json", EmptyReply = "{ \"content\": [] }\n", PurchasesFile = "purchases.json";

    private readonly Lock fileLock = new();

    [Field] private EnvironmentVariable environment;

    protected override async Task<HttpResponseMessage> Answer(HttpRequestMessage request)
    {
        byte[] body = await request.Content.ReadAsByteArrayAsync().ConfigureAwait(false);
        string checksum = Convert.ToBase64String(HMACSHA1.HashData(Encoding.UTF8.GetBytes(environment.Settings.HMACKey), body));
        if (!request.Headers.TryGetValues("checksum", out IEnumerable<string> given) || !given.Contains(checksum))
            return Json("{\"error\":\"The checksum does not fit the body.\"}", HttpStatusCode.Unauthorized);

        Journal.Append(Folder, "events.jsonl", Encoding.UTF8.GetString(body));
        try
        {
            return Json(WriteReply(FindPurchases(JsonNode.Parse(body))));
        }
        catch (JsonException)
        {
            return Json("{\"error\":\"The body is no JSON.\"}", HttpStatusCode.BadRequest);
        }
    }

    /// <summary>The prices that the player has paid so far, if the upload tells of a purchase or asks for all that is known.</summary>
    private List<double> FindPurchases(JsonNode upload)
    {
        JsonNode events = upload["events"], sales = events["in_app_purchase"];
        if (sales == null && events["client_init"] == null) return [];
        string player = (string)upload["global_parameters"]["user_id"] ?? "";
        lock (fileLock)
        {
            Dictionary<string, List<double>> purchases = Recall<Dictionary<string, List<double>>>(PurchasesFile, []);
            if (!purchases.TryGetValue(player, out List<double> prices)) prices = purchases[player] = [];
            if (sales == null) return prices;
            prices.AddRange(sales.AsArray().Select(static sale => (double)sale["purchase_value"]));
            Remember(PurchasesFile, purchases);
            return prices;
        }
    }

    /// <summary>A mistake in the file must not make the game send everything again and again.</summary>
    private string WriteReply(List<double> prices)
    {
        if (!File.Exists(Path.Combine(Folder, ReplyFile))) FileSystem.WriteWhole(Path.Combine(Folder, ReplyFile), EmptyReply);
        Dictionary<string, JsonNode> reply = Recall<Dictionary<string, JsonNode>>(ReplyFile, []);
        if (prices.Count > 0)
        {
            string median = prices.Order().ElementAt(prices.Count / 2).ToString(CultureInfo.InvariantCulture);
            if (reply.GetValueOrDefault("content") is not JsonArray content) reply["content"] = content = [];
            content.Insert(0, new JsonObject { ["type"] = "user_property", ["name"] = "MedianPurchase", ["value"] = median }); // the file has the last word
        }
        return JsonSerializer.Serialize(reply);
    }
}
