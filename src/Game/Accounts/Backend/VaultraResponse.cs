namespace Game.Accounts.Backend;

/// <summary>What came of asking the backend. A failure is an answer like any other, with its reason.</summary>
public readonly record struct VaultraResponse<T>(T Result, bool Success, string Reason);

internal static class VaultraResponse
{
    public static VaultraResponse<T> Succeeded<T>(T result) => new(result, true, "");
    public static VaultraResponse<T> Failed<T>(T result, string reason) => new(result, false, reason ?? "");
}

public enum LoginType { Guest, Facebook, Google, Apple }

public enum NewSessionResult { Busy, Failed, InvalidToken, Forbidden, UnlinkedAccount, InvalidResponse, Success }

public enum AccountLinkingResult { Busy, MustCreateSessionFirst, Failed, InvalidToken, Conflict, Forbidden, Success }

public enum SyncResult { Busy, Canceled, Faulted, AlreadyInSync, BackupSuccess, RestoreSuccess }

public enum ResolveConflictResult { Cancel, KeepLocal, KeepRemote }

public static class LoginTypeExtensions
{
    /// <summary>What the backend calls it.</summary>
    public static string ToRealm(this LoginType type) => type.ToString().ToLowerInvariant();
}
