using MessagePack;

namespace Game.Accounts.Backend;

// The numbers are the places in the stored form. Saved games depend on them.

/// <summary>What is known of a snapshot without reading it. An empty one has no digest.</summary>
[MessagePackObject]
public class DataInfo
{
    internal const string DataVersionKey = "__vL_data_v__";

    /// <summary>The device that made it.</summary>
    [Key(0)] public string DeviceID { get; init; }
    [Key(1)] public string Digest { get; init; }
    /// <summary>When the backend stored it, or 0.</summary>
    [Key(2)] public long Timestamp { get; init; }
    /// <summary>Each participant's summary, by its id.</summary>
    [Key(3)] public Dictionary<string, Dictionary<string, object>> SummarizedState { get; init; }

    /// <summary>Whether the data misses a part: the device's since it last agreed with the cloud, or the cloud's because it cannot be read.</summary>
    [IgnoreMember] public bool HasLostPart { get; internal set; }

    public Dictionary<string, object> GetSummary(string participantId) => SummarizedState?.GetValueOrDefault(participantId) ?? [];

    /// <summary>-1 when the summary names none.</summary>
    public int GetDataVersion(string participantId) =>
        GetSummary(participantId).TryGetValue(DataVersionKey, out object version) ? Convert.ToInt32(version) : -1;
}

/// <summary>The body of a snapshot.</summary>
[MessagePackObject]
public sealed class GameState
{
    /// <summary>Each participant's data, by its id.</summary>
    [Key(0)] public Dictionary<string, Dictionary<string, object>> GameElements { get; init; }

    public Dictionary<string, object> Get(string participantId) => GameElements?.GetValueOrDefault(participantId) ?? [];
}

/// <summary>A whole snapshot.</summary>
[MessagePackObject]
public sealed class SavedData : DataInfo
{
    [Key(4)] public GameState GameState { get; init; }
    /// <summary>The body as it is sent; only a snapshot just made on this device has it.</summary>
    [Key(5)] public string EncodedData { get; init; }

    internal static SavedData From(DataInfo index, GameState body, long timestamp) =>
        new() { DeviceID = index.DeviceID, Digest = index.Digest, Timestamp = timestamp, SummarizedState = index.SummarizedState, GameState = body };
}
