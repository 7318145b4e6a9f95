/*
 * Collects the data of the registered participants into one snapshot, and spreads a snapshot back
 * over them. Register fills the table that the other methods walk in order, and the participant's
 * id ties its data, its summary and its version together. CreateSnapshot also serves Restore,
 * which keeps the present state to fall back on.
 */
using Game.Users;

namespace Game.Accounts.Backend;

/// <summary>All that take part in the cloud save, in the order in which they first came.</summary>
internal sealed class Participants
{
    private readonly OrderedDictionary<string, (IVaultraable Participant, string[] RelevantEntries)> registered = [];

    /// <summary>May be read from any thread.</summary>
    public string[] Ids { get; private set; } = [];
    public IEnumerable<IVaultraable> All => registered.Values.Select(static entry => entry.Participant);

    public void Register(IVaultraable participant, string[] relevantEntries)
    {
        // Registering an id again replaces the entry but keeps its place in the order.
        registered[participant.VaultraID] = (participant, relevantEntries);
        // A new array replaces the old one and is never altered here, so a worker that holds the
        // old one can finish with it.
        Ids = [.. registered.Keys];
    }

    public SavedData CreateSnapshot(string deviceId)
    {
        Dictionary<string, Dictionary<string, object>> elements = [], summaries = [];
        foreach ((string id, (IVaultraable participant, string[] relevantEntries)) in registered)
        {
            elements[id] = participant.ToVaultra();
            summaries[id] = participant.VaultraSummary(relevantEntries) ?? [];
            // Written last, so it wins over an entry of the same name. Import reads it back
            // through GetDataVersion.
            summaries[id][DataInfo.DataVersionKey] = participant.VaultraDataVersion;
        }
        // Maps are written in key order, so equal data gives equal text and hence an equal digest.
        // Summaries aren't part of it.
        string encoded = SnapshotEncoding.Encode(elements);
        return new()
        {
            DeviceID = deviceId,
            Digest = SnapshotEncoding.GetMd5Hash(encoded),
            SummarizedState = summaries,
            GameState = new() { GameElements = elements },
            EncodedData = encoded,
        };
    }

    public bool HaveChangedSince(GameState state) => All.Any(participant => participant.HasChangedSince(state.Get(participant.VaultraID)));

    /// <summary>
    /// Needs a snapshot with a body; ReadPackage can return one whose GameState is null.
    /// </summary>
    public bool WouldLoseBy(SavedData snapshot) => All.Any(participant => participant.WouldLoseBy(snapshot.GameState.Get(participant.VaultraID)));

    /// <summary>All take over the snapshot, or none: when one of them throws, each gets back what it had.</summary>
    public void Restore(SavedData snapshot)
    {
        SavedData before = CreateSnapshot(null);
        try
        {
            Import(snapshot);
        }
        catch
        {
            Import(before);
            throw;
        }
    }

    private void Import(SavedData snapshot)
    {
        // A participant the snapshot doesn't know gets an empty map and version -1, not a skipped
        // call.
        foreach (IVaultraable participant in All)
            participant.FromVaultra(snapshot.GameState.Get(participant.VaultraID), snapshot.GetDataVersion(participant.VaultraID));
    }
}
