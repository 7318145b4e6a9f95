using Game.Persistence;
using Game.Users;

namespace Game.Accounts.Backend;

/// <summary>
/// What device and cloud last agreed on. It lets a sync replace either side without asking, so it counts only while the
/// device's data truly descends from it: each participant's own file carries its digest as a mark. A file that was lost,
/// or that a kill left behind the others, has no such mark, and the player is asked.
/// </summary>
[StartHooks]
internal sealed class LastSyncedSnapshot(Participants participants)
{
    private const string SavedStateKey = "game-state", SyncedMark = "last-synced-digest", SentMark = "last-sent-digest";

    private SavedData snapshot;

    /// <summary>Null when the two have agreed on nothing.</summary>
    public string Digest => GetMark(SyncedMark);

    /// <summary>Whether they have agreed, but not all of the device's data remembers it.</summary>
    public bool HasLostPart => Digest == null && snapshot?.Digest != null;

    /// <summary>When the backend stored it, or 0.</summary>
    public long Timestamp => snapshot?.Timestamp ?? 0;

    /// <summary>That of a snapshot which could not be taken over. It is not tried again unless the player asks for it.</summary>
    public string UselessDigest { get; set; }

    /// <summary>When the backend stored what a user last agreed on with it, or 0.</summary>
    public static long TimestampOf(string userId) => Read(PersistenceService.Implementation, userId)?.Timestamp ?? 0;

    /// <summary>Whether the device still has what they agreed on, but for what changes by itself.</summary>
    public bool IsKeptBy(SavedData local)
    {
        if (Digest is not { } agreed) return false;
        return local.Digest == agreed || snapshot?.Digest == agreed && snapshot.GameState is { } state && !participants.HaveChangedSince(state);
    }

    public async Task LoadAsync(string userId)
    {
        IPersistenceService store = PersistenceService.Implementation;
        snapshot = await Task.Run(() => Read(store, userId));
    }

    public void Record(SavedData agreed)
    {
        snapshot = agreed;
        PersistenceService.Set(SavedStateKey, agreed, BackendSession.PersistenceDomain);
        SetMark(SyncedMark, agreed.Digest);
        SetMark(SentMark, null);
    }

    /// <summary>A write may arrive though its reply never does.</summary>
    public void NoteSending(SavedData sent) => SetMark(SentMark, sent.Digest);

    /// <summary>Counts the cloud's snapshot as agreed if it is such a write: the player is not to choose between today and their own yesterday.</summary>
    public void Recognize(DataInfo remote)
    {
        if (remote.Digest != null && remote.Digest == GetMark(SentMark)) Record(SavedData.From(remote, null, remote.Timestamp));
    }

    /// <summary>Begins anew for a user whose files are about to be replaced by somebody else's.</summary>
    public void Forget(string userId)
    {
        PersistenceService.Set<SavedData>(SavedStateKey, null, BackendSession.PersistenceDomain, PersistenceScope.User, userId ?? "");
        SetMark(SyncedMark, null, userId ?? "");
        SetMark(SentMark, null, userId ?? "");
    }

    [WarmUp]
    private static void WarmUp() => StoredValue.Read<SavedData>(StoredValue.Write(new SavedData { SummarizedState = [], GameState = new() }));

    private static SavedData Read(IPersistenceService store, string userId) =>
        store.Get<SavedData>(SavedStateKey, BackendSession.PersistenceDomain, PersistenceScope.User, userId);

    /// <summary>Null unless all participants have the same.</summary>
    private string GetMark(string mark)
    {
        IEnumerable<string> marks = participants.All.Select(participant => PersistenceService.Get<string>(mark, participant.StorageDomain));
        return marks.Distinct().ToArray() is [string digest] ? digest : null;
    }

    private void SetMark(string mark, string digest, string userId = null)
    {
        foreach (IVaultraable participant in participants.All) PersistenceService.Set(mark, digest, participant.StorageDomain, PersistenceScope.User, userId);
    }
}
