namespace Game.Core;

/// <summary>The way back to the main thread, from any thread.</summary>
public static class EngineThreadDispatcher
{
    public static bool IsMainThread => MainThread.IsCurrent;

    /// <summary>
    /// Has the main thread run the action in its next frame, in the order of posting. On the main thread itself,
    /// <paramref name="runImmediately"/> runs it before the call returns.
    /// </summary>
    public static void Invoke(Action action, bool runImmediately)
    {
        if (runImmediately && IsMainThread) action();
        else MainThread.Post(action);
    }

    /// <summary>Returns once the main thread has run the action, whose fault reaches the caller.
    /// Never call this while the main thread waits for the calling one.</summary>
    public static void InvokeAndWait(Action action)
    {
        if (IsMainThread) action();
        else MainThread.RunAndWait(action);
    }
}
