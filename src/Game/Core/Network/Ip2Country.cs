/*
 * Makes one HTTP request and turns the JSON reply into a result; missing settings, an empty
 * address, a failed request and an unusable reply all end in the same failed result.
 */
using System.Text.Json;

namespace Game.Core.Network;

/// <summary>Asks a service for the country in which the player's connection ends.</summary>
public static class Ip2Country
{
    public sealed record CountryData(string Code, string Region);

    public static async Task<OperationResult<CountryData>> GetCountryAsync(TimeSpan timeout)
    {
        string url = NetworkSettings.Instance != null ? NetworkSettings.Instance.CountryServiceUrl : "";
        string reply = url == "" ? null : await SharedHttp.TryGetText(url, timeout).ConfigureAwait(false);
        return reply != null && Read(reply) is { } country ? new(true, country) : OperationResult<CountryData>.FailedOperationResult;
    }

    private static CountryData Read(string reply)
    {
        try
        {
            using JsonDocument document = JsonDocument.Parse(reply);
            // A missing "country" or a root that is no object throws here, and the filter below
            // turns that into null.
            JsonElement country = document.RootElement.GetProperty("country");
            return new(Text(country, "code"), Text(country, "region"));
        }
        catch (Exception fault) when (fault is JsonException or KeyNotFoundException or InvalidOperationException)
        {
            return null;
        }
    }

    /// <summary>
    /// A missing or non-text entry becomes "", so {"country":{}} still counts as success, with two
    /// empty texts.
    /// </summary>
    private static string Text(JsonElement owner, string name) =>
        owner.TryGetProperty(name, out JsonElement value) && value.ValueKind == JsonValueKind.String ? value.GetString() : "";
}
