using System.Security.Cryptography;
using System.Text;

namespace Game.Analytics.Client;

/// <summary>The events of one upload, sorted by type.</summary>
internal sealed class Package(IEnumerable<QueuedEvent> events)
{
    private const int RoomForFrame = 128;

    public QueuedEvent[] Events { get; } = [.. events.OrderBy(static queued => queued.Type, StringComparer.Ordinal)];
    public string ApiKey => Events[0].ApiKey;

    /// <summary>What is uploaded. The events' texts are spliced in as they are.</summary>
    /// <param name="now">Ticks of the local clock.</param>
    public string BuildBody(long now)
    {
        string globals = Events[0].GlobalParametersJson, type = null;
        StringBuilder body = new(globals.Length + RoomForFrame + Events.Sum(static queued => queued.Json.Length + 2 * RoomForFrame));
        body.Append("{\"global_parameters\":{\"timestamp\":").Append(Milliseconds(now)).Append(',').Append(globals.AsSpan(1)).Append(",\"events\":{");
        foreach (QueuedEvent queued in Events)
        {
            if (queued.Type == type) body.Append(',');
            else body.Append(type == null ? "" : "],").Append(TallyonJson.Write(queued.Type)).Append(":[");
            type = queued.Type;

            body.Append("{\"timestamp\":").Append(Milliseconds(queued.TimeCreated)).Append(",\"event_age\":").Append(Milliseconds(now - queued.TimeCreated));
            ReadOnlySpan<char> members = queued.Json.AsSpan(queued.Json.IndexOf('{') + 1);
            if (members.TrimStart().StartsWith('}')) body.Append('}');
            else body.Append(',').Append(members);
        }
        return body.Append("]}}").ToString();
    }

    /// <summary>By which the collector knows that a body comes from the game.</summary>
    public static string Checksum(string body, string hmacKey) =>
        Convert.ToBase64String(HMACSHA1.HashData(Encoding.UTF8.GetBytes(hmacKey), Encoding.UTF8.GetBytes(body)));

    private static string Milliseconds(long ticks) => TallyonJson.Write(ticks / TimeSpan.TicksPerMillisecond);
}
