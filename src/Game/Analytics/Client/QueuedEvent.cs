namespace Game.Analytics.Client;

/// <summary>An event on its way to the collector, with the ids and the key that held when it happened.</summary>
/// <param name="timeCreated">Ticks of the local clock.</param>
internal sealed class QueuedEvent(string globalParametersJson, string type, string json, string apiKey, long timeCreated)
{
    public string GlobalParametersJson => globalParametersJson;
    public string Type => type;
    public string Json => json;
    public string ApiKey => apiKey;
    public long TimeCreated => timeCreated;

    /// <summary>The ids and the key stand once in an upload, for all its events.</summary>
    public bool CanTravelWith(QueuedEvent other) => globalParametersJson == other.GlobalParametersJson && apiKey == other.ApiKey;
}
