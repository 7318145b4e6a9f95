/*
 * Gives static access to whichever backend client is current: each member passes its arguments to
 * Implementation and returns its answer unchanged. The client is looked up through ServiceProvider
 * at every call and no state is kept here. A replaced client therefore gets the calls that follow,
 * while tasks already handed out stay with the one that started them.
 */
using Game.Core;
using Game.Users;

namespace Game.Accounts.Backend;

/// <summary>The current client of the backend. Its first use brings back the device's last user.</summary>
public static class VaultraService
{
    public static IVaultraService Implementation
    {
        get => ServiceProvider<IVaultraService, DefaultVaultraService>.Implementation;
        // Set a replacement before calling SetURL or RegisterVaultraable: both go to the client of
        // that moment, and nothing here repeats them for a later one.
        set => ServiceProvider<IVaultraService, DefaultVaultraService>.Implementation = value;
    }

    /// <inheritdoc cref="IVaultraService.HasSession"/>
    public static bool HasSession => Implementation.HasSession;

    /// <inheritdoc cref="IVaultraService.SetURL"/>
    public static void SetURL(string baseURL) => Implementation.SetURL(baseURL);

    /// <inheritdoc cref="IVaultraService.RegisterVaultraable"/>
    public static void RegisterVaultraable(IVaultraable participant, string[] relevantEntries = null) =>
        Implementation.RegisterVaultraable(participant, relevantEntries);

    /// <inheritdoc cref="IVaultraService.CreateSessionAsync"/>
    public static Task<VaultraResponse<NewSessionResult>> CreateSessionAsync(
        LoginType loginType, string loginToken = null, Dictionary<string, string> loginOptions = null) =>
        Implementation.CreateSessionAsync(loginType, loginToken, loginOptions);

    /// <inheritdoc cref="IVaultraService.LinkLoginAsync"/>
    public static Task<VaultraResponse<AccountLinkingResult>> LinkLoginAsync(
        LoginType loginType, string loginToken, LoginLinkConflictResolutionCallback conflictCallback, Dictionary<string, string> loginOptions = null) =>
        Implementation.LinkLoginAsync(loginType, loginToken, conflictCallback, loginOptions);

    /// <inheritdoc cref="IVaultraService.SyncAsync"/>
    public static Task<VaultraResponse<SyncResult>> SyncAsync(ConflictResolutionCallback conflictCallback, Func<Task<bool>> mayRestore = null) =>
        Implementation.SyncAsync(conflictCallback, mayRestore);

    /// <summary>
    /// Needs no callback, unlike linking and syncing, which may have to ask about a conflict.
    /// </summary>
    public static Task<VaultraResponse<FriendsInfo>> GetFriendsAsync() => Implementation.GetFriendsAsync();
}
