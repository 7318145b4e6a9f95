namespace Game.Accounts.Backend;

internal static class ConflictQuestion
{
    public const string Unresolved = "Did not resolve conflict!";

    /// <summary>Puts the question to the game, and waits for its first answer however long that takes.</summary>
    public static Task<ResolveConflictResult> Ask(Action<ConflictResolutionResultCallback> question)
    {
        TaskCompletionSource<ResolveConflictResult> answer = new(TaskCreationOptions.RunContinuationsAsynchronously);
        question(result => answer.TrySetResult(result));
        return answer.Task;
    }
}
