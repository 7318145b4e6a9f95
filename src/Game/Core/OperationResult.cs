namespace Game.Core;

/// <summary>What came of something that may fail for reasons outside the game.</summary>
public sealed record OperationResult<T>(bool Success, T Result)
{
    public static OperationResult<T> FailedOperationResult => new(false, default);
}
