/*
 * Guards the backend's operations and hands the work to helpers that share one connection and one
 * set of participants. OnSetAsImplementation builds those helpers, so it has to run before a
 * session, link, sync or friends call; the address, the pinned key and participants can be set
 * earlier. Session, link and sync first check for an address, then pass through RunAlone, which
 * refuses a second operation instead of queuing it. Link and sync also let the session renew
 * itself before they start their own requests.
 */
using Game.Core;
using Game.Users;
using static Game.Accounts.Backend.VaultraResponse;

namespace Game.Accounts.Backend;

/// <summary>
/// The client of the backend. One session, link or sync runs at a time. Requests are sent and read on workers;
/// all that is decided and stored is so on the main thread, where the game's state lives.
/// </summary>
public class DefaultVaultraService : DataAsset, IVaultraService, IServiceImplementation
{
    private const string NoAddress = "Invalid state: The Vaultra base URL was not set.";

    private readonly Participants participants = new();
    private readonly VaultraConnection connection = new();
    private VaultraRequests requests;
    private LastSyncedSnapshot lastSynced;
    private BackendSession session;
    private string deviceId;
    private bool isBusy;

    /// <summary>
    /// Derived from the connection's token, so it changes the moment that token is set or cleared.
    /// </summary>
    public bool HasSession => connection.SessionToken != null;

    public virtual void SetURL(string baseURL) => connection.SetAddress(baseURL);

    public virtual void RegisterVaultraable(IVaultraable participant, string[] relevantEntries) => participants.Register(participant, relevantEntries);

    public virtual async Task<VaultraResponse<NewSessionResult>> CreateSessionAsync(
        LoginType loginType, string loginToken, Dictionary<string, string> loginOptions)
    {
        if (!connection.HasAddress) return Failed(NewSessionResult.Failed, NoAddress);
        return await RunAlone(NewSessionResult.Busy, () => session.CreateAsync(new(loginType, loginToken, loginOptions)));
    }

    public virtual async Task<VaultraResponse<AccountLinkingResult>> LinkLoginAsync(
        LoginType loginType, string loginToken, LoginLinkConflictResolutionCallback conflictCallback, Dictionary<string, string> loginOptions)
    {
        // Taken before the first await, so it shows the device's data as it was when the call was
        // made, whatever changes during the renewal or the player's answer.
        SavedData local = participants.CreateSnapshot(deviceId);
        if (!connection.HasAddress) return Failed(AccountLinkingResult.Failed, NoAddress);
        return await RunAlone(AccountLinkingResult.Busy, async () =>
        {
            await session.RenewIfDueAsync();
            return await new AccountLink(requests, session, new(loginType, loginToken, loginOptions)).RunAsync(local, conflictCallback);
        });
    }

    public virtual async Task<VaultraResponse<SyncResult>> SyncAsync(ConflictResolutionCallback conflictCallback, Func<Task<bool>> mayRestore)
    {
        if (!connection.HasAddress) return Failed(SyncResult.Faulted, NoAddress);
        return await RunAlone(SyncResult.Busy, async () =>
        {
            if (!HasSession) return Failed(SyncResult.Faulted, "Must create session before trying to sync to Vaultra.");
            // Taken only once the operation has its turn and a session exists, so a refused sync
            // doesn't cost the encoding of all data.
            SavedData local = participants.CreateSnapshot(deviceId);
            await session.RenewIfDueAsync();
            return await new CloudSync(requests, session, participants, lastSynced, conflictCallback, mayRestore).RunAsync(local);
        });
    }

    /// <summary>
    /// Doesn't go through RunAlone, so it may overlap a sync and never answers busy.
    /// </summary>
    public virtual Task<VaultraResponse<FriendsInfo>> GetFriendsAsync() => requests.GetFriendsAsync();

    public virtual void SetSelfAsImplementation() => VaultraService.Implementation = this;

    /// <summary>
    /// The order matters: requests need the device id, and the session needs both the requests and
    /// the last synced snapshot.
    /// </summary>
    public virtual void OnSetAsImplementation(object previousImplementation)
    {
        deviceId = DeviceInfo.UniqueId;
        requests = new(connection, participants, deviceId);
        lastSynced = new(participants);
        session = new(connection, requests, lastSynced);
    }

    public virtual void OnRemovedAsImplementation() { }

    /// <summary>From now on only a server with this public key, in Base64, is spoken to.</summary>
    public virtual void SetPublicKeyForPinning(string publicKey) => connection.Pin(publicKey);

    protected override void OnAssetDisabled() => connection.Dispose();

    private async Task<VaultraResponse<T>> RunAlone<T>(T busy, Func<Task<VaultraResponse<T>>> operation)
    {
        // No await stands between this check and setting the flag, so on the main thread two calls
        // can't both pass. A sync started during a link returns SyncResult.Busy at once.
        if (isBusy) return Failed(busy, "Another operation is already in progress.");
        isBusy = true;
        try
        {
            return await operation();
        }
        finally
        {
            // Runs when the operation throws as well; otherwise each later operation would be
            // refused as busy.
            isBusy = false;
        }
    }
}
