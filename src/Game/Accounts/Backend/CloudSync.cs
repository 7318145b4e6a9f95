using static Game.Accounts.Backend.VaultraResponse;

namespace Game.Accounts.Backend;

/// <summary>One sync: finds out which side has changed since device and cloud last agreed, and brings the other up to it.</summary>
internal sealed class CloudSync(
    VaultraRequests requests, BackendSession session, Participants participants, LastSyncedSnapshot lastSynced,
    ConflictResolutionCallback conflictCallback, Func<Task<bool>> mayRestore)
{
    private const string NoRemoteSnapshot = "Failed to get updated data from server!";
    private const string NoMomentToRestore = "The newer save has to wait for a better moment.";

    private int refusedWrites;

    public async Task<VaultraResponse<SyncResult>> RunAsync(SavedData local)
    {
        VaultraResponse<DataInfo> index = await requests.GetDataInfoAsync();
        if (!index.Success) return Faulted("Failed to get data from server!");
        if (index.Result.Digest == local.Digest) return Agree(local, index.Result, SyncResult.AlreadyInSync);
        lastSynced.Recognize(index.Result);
        if (index.Result.Digest == lastSynced.Digest) return await SaveDataAsync(local, forced: false);
        return await MeetRemoteAsync(local);
    }

    private async Task<VaultraResponse<SyncResult>> SaveDataAsync(SavedData local, bool forced)
    {
        lastSynced.NoteSending(local);
        StoreReply reply = await requests.SaveDataAsync(local, forced);
        if (reply.Failure != null) return Faulted(reply.Failure);
        if (!reply.IsConflict) return Agree(local, reply.Index, SyncResult.BackupSuccess);

        if (reply.Index == null) return Faulted("Failed to save to remote: there was a conflict but could not determine remote data info!");
        if (++refusedWrites > 1) return Faulted("Failed to save to remote: the backend refuses also a forced write!");
        return reply.Index.Digest == lastSynced.Digest ? await SaveDataAsync(local, forced: true) : await MeetRemoteAsync(local);
    }

    /// <summary>The cloud has changed. Its snapshot is taken without asking only if the device has not, also not while it was on its way.</summary>
    /// <param name="discarded">What the player has chosen to replace. If another device has stored something since, they are asked anew.</param>
    private async Task<VaultraResponse<SyncResult>> MeetRemoteAsync(SavedData local, DataInfo discarded = null)
    {
        VaultraResponse<SavedData> remote = await requests.GetDataAsync();
        if (!remote.Success) return Faulted(NoRemoteSnapshot);
        local = participants.CreateSnapshot(local.DeviceID); // the game went on meanwhile
        if (local.Digest == remote.Result.Digest) return Agree(local, remote.Result, SyncResult.AlreadyInSync); // though the index still says otherwise
        if (discarded != null && remote.Result.Digest == discarded.Digest || IsPlayedNoFurther(remote.Result)) return await SaveDataAsync(local, forced: true);
        (local.HasLostPart, remote.Result.HasLostPart) = (lastSynced.HasLostPart, !IsWhole(remote.Result));
        if (discarded == null && lastSynced.IsKeptBy(local) && IsSuccessor(remote.Result))
        {
            bool isNow = mayRestore == null || await mayRestore() && lastSynced.IsKeptBy(participants.CreateSnapshot(local.DeviceID));
            return isNow ? Restore(remote.Result) : Failed(SyncResult.Canceled, NoMomentToRestore);
        }
        return await ConflictQuestion.Ask(answer => conflictCallback(local, remote.Result, answer)) switch
        {
            ResolveConflictResult.KeepLocal => await ReplaceRemoteAsync(local, remote.Result),
            ResolveConflictResult.KeepRemote => Restore(remote.Result),
            _ => Failed(SyncResult.Canceled, ConflictQuestion.Unresolved),
        };
    }

    /// <summary>The player may have taken longer to choose than the session lasts.</summary>
    private async Task<VaultraResponse<SyncResult>> ReplaceRemoteAsync(SavedData local, DataInfo discarded)
    {
        await session.RenewIfDueAsync();
        return await MeetRemoteAsync(local, discarded);
    }

    /// <summary>Whether the cloud differs from the device only in what changes by itself. A restore would interrupt the player for nothing.</summary>
    private bool IsPlayedNoFurther(SavedData remote) => remote.GameState != null && !participants.HaveChangedSince(remote.GameState);

    private bool IsWhole(SavedData remote) =>
        remote.GameState != null && remote.Digest != lastSynced.UselessDigest && participants.Ids.All(id => remote.GameState.Get(id).Count > 0);

    /// <summary>A backend that has lost a part of the save, or has fallen back on an earlier one, must not take the device along.</summary>
    private bool IsSuccessor(SavedData remote) => !remote.HasLostPart && remote.Timestamp >= lastSynced.Timestamp && !participants.WouldLoseBy(remote);

    private VaultraResponse<SyncResult> Restore(SavedData remote)
    {
        if (remote.GameState == null) return Faulted("Failed to read received data package!");
        lastSynced.UselessDigest = remote.Digest; // unless it can be taken over
        participants.Restore(remote);
        lastSynced.UselessDigest = null;
        return Agree(remote, remote, SyncResult.RestoreSuccess);
    }

    private VaultraResponse<SyncResult> Agree(SavedData snapshot, DataInfo entry, SyncResult result)
    {
        lastSynced.Record(SavedData.From(snapshot, snapshot.GameState, entry?.Timestamp ?? 0));
        return Succeeded(result);
    }

    private static VaultraResponse<SyncResult> Faulted(string reason) => Failed(SyncResult.Faulted, reason);
}
