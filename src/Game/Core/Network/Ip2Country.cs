using System.Text.Json;

namespace Game.Core.Network;

/// <summary>Asks a service for the country in which the player's connection ends.</summary>
public static class Ip2Country
{
    public sealed record CountryData(string Code, string Region);

    public static async Task<OperationResult<CountryData>> GetCountryAsync(TimeSpan timeout)
    {
        string url = NetworkSettings.Instance != null ? NetworkSettings.Instance.CountryServiceUrl : "";
        if (string.IsNullOrEmpty(url)) return OperationResult<CountryData>.FailedOperationResult;
        try
        {
            string reply = await SharedHttp.Client.GetStringAsync(url).TimeoutAfter(timeout).ConfigureAwait(false);
            using JsonDocument document = JsonDocument.Parse(reply);
            JsonElement country = document.RootElement.GetProperty("country");
            return new(true, new(Text(country, "code") ?? "", Text(country, "region") ?? ""));
        }
        catch (Exception fault) when (fault is HttpRequestException or TimeoutException or OperationCanceledException or JsonException or KeyNotFoundException or InvalidOperationException)
        {
            return OperationResult<CountryData>.FailedOperationResult;
        }
    }

    private static string Text(JsonElement owner, string name) =>
        owner.TryGetProperty(name, out JsonElement value) && value.ValueKind == JsonValueKind.String ? value.GetString() : null;
}
