namespace Engine.Running;

/// <summary>The thread the game runs on, within reach of all others. Without a run, every thread counts as it.</summary>
public static class MainThread
{
    private static volatile MainThreadContext context;

    /// <summary>Held by the main thread for as long as it runs the game. Whoever else holds it sees no frame half done.</summary>
    public static Lock FrameLock { get; } = new();

    public static bool IsCurrent => context is not { IsCurrent: false };

    /// <summary>Has the main thread run the action in its next frame, in the order of posting.</summary>
    public static void Post(Action action)
    {
        if (context is { } running) running.Post(action);
        else action();
    }

    /// <summary>Returns once the main thread has run the action, whose fault reaches the caller; a run that ends first cancels.</summary>
    public static void RunAndWait(Action action)
    {
        if (context is { } running) running.RunAndWait(action);
        else action();
    }

    internal static void Enter(MainThreadContext entered)
    {
        context = entered;
        SynchronizationContext.SetSynchronizationContext(entered);
    }

    internal static void Leave()
    {
        context.Close();
        context = null;
        SynchronizationContext.SetSynchronizationContext(null);
    }
}
