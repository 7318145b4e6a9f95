using System.Text.Json;
using Game.Core;

namespace Game.Analytics.Client;

/// <summary>Where events wait while the game is in the background or closed.</summary>
internal sealed class QueueFile(string path, TallyonLogger log)
{
    private const int LongestHostLabel = 63;

    /// <summary>Replaces what the file holds, and says whether it could.</summary>
    public bool Serialize(IReadOnlyList<QueuedEvent> events)
    {
        log.Info($"Serializing events to {path}");
        try
        {
            FileSystem.WriteWhole(path, TallyonJson.Write(events.Select(ToRecord)));
            log.Info($"{events.Count} events serialized");
            return true;
        }
        catch (Exception fault) when (fault is IOException or UnauthorizedAccessException)
        {
            log.Info("[ERROR ] Wasn't able to serialize the events: " + fault.Message);
            return false;
        }
    }

    /// <summary>The events of the file, as far as it makes sense. The file stays as it is.</summary>
    public List<QueuedEvent> Deserialize()
    {
        log.Info($"Deserializing events from {path}");
        List<QueuedEvent> events = [];
        try
        {
            using JsonDocument file = JsonDocument.Parse(File.ReadAllText(path));
            foreach (QueuedEvent stored in file.RootElement.EnumerateArray().Select(FromRecord))
            {
                if (IsHostLabel(stored.ApiKey)) events.Add(stored);
                else log.Error($"Dropped a stored {stored.Type} event: its api key is no part of a host name");
            }
        }
        catch (Exception fault) when (fault is FileNotFoundException or DirectoryNotFoundException)
        {
            log.Info($"Failed to deserialize {path} - file not found: {fault.Message}");
        }
        catch (Exception fault)
        {
            log.Error($"Error deserializing events: {fault.Message}");
        }
        return events;
    }

    /// <summary>The key becomes part of the collector's address, and anybody can write this file.</summary>
    private static bool IsHostLabel(string apiKey) =>
        apiKey.Length is > 0 and <= LongestHostLabel && apiKey.All(static letter => char.IsAsciiLetterOrDigit(letter) || letter == '-');

    private static OrderedDictionary<string, object> ToRecord(QueuedEvent queued) => new()
    {
        ["globalParametersJson"] = queued.GlobalParametersJson,
        ["type"] = queued.Type,
        ["json"] = queued.Json,
        ["apiKey"] = queued.ApiKey,
        ["timeCreated"] = queued.TimeCreated,
    };

    private static QueuedEvent FromRecord(JsonElement record)
    {
        return new(Text("globalParametersJson"), Text("type"), Text("json"), Text("apiKey"), record.GetProperty("timeCreated").GetInt64());

        string Text(string name) => record.GetProperty(name).GetString() ?? throw new JsonException($"\"{name}\" is no text.");
    }
}
