using Game.Users;

namespace Game.Accounts.Backend;

/// <summary>Takes the answer to a conflict, once, from any thread.</summary>
public delegate void ConflictResolutionResultCallback(ResolveConflictResult result);

/// <summary>Asked when the device's save and the cloud's have both changed.</summary>
public delegate void ConflictResolutionCallback(DataInfo localData, DataInfo remoteData, ConflictResolutionResultCallback resultCallback);

/// <summary>Asked when a login belongs to another account already.</summary>
public delegate void LoginLinkConflictResolutionCallback(
    DataInfo localData, DataInfo remoteData, string[] linkedProviders, ConflictResolutionResultCallback resultCallback);

/// <summary>The backend of accounts and saved games. Call it on the main thread; it calls back there.</summary>
public interface IVaultraService
{
    /// <summary>Whether a session token is held. None survives a restart, or a request for a session that failed.</summary>
    bool HasSession { get; }

    /// <summary>Only scheme, host and port count. Plain http is taken for this machine alone.</summary>
    void SetURL(string baseURL);

    /// <summary>Adds a participant to the cloud save, in place of an earlier one with its id.</summary>
    void RegisterVaultraable(IVaultraable participant, string[] relevantEntries);

    /// <summary>Logs in. Without a token it is the device's last user who does.</summary>
    Task<VaultraResponse<NewSessionResult>> CreateSessionAsync(LoginType loginType, string loginToken, Dictionary<string, string> loginOptions);

    /// <summary>Adds a login to the current account, and goes on with a session of that login.</summary>
    Task<VaultraResponse<AccountLinkingResult>> LinkLoginAsync(
        LoginType loginType, string loginToken, LoginLinkConflictResolutionCallback conflictCallback, Dictionary<string, string> loginOptions);

    /// <summary>Makes the device's save and the cloud's agree: uploads, restores, or asks.</summary>
    /// <param name="conflictCallback">Asks the player when both have changed.</param>
    /// <param name="mayRestore">Whether now is the moment for a restore that nobody was asked about. Without it, it always is.</param>
    Task<VaultraResponse<SyncResult>> SyncAsync(ConflictResolutionCallback conflictCallback, Func<Task<bool>> mayRestore = null);

    Task<VaultraResponse<FriendsInfo>> GetFriendsAsync();
}

/// <summary>The backend's list of friends, unread. It has no text when the backend knows of none.</summary>
public sealed class FriendsInfo(string friendsDataJson)
{
    public string FriendsDataJson { get; } = friendsDataJson;
}
