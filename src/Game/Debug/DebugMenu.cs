namespace Game.Debug;

/// <summary>Where services offer their debug actions.</summary>
public static class DebugMenu
{
    private static readonly PerRun<List<object>> registeredDebuggableObjects = new(static () => []);

    /// <summary>In the order of registration.</summary>
    public static IReadOnlyList<object> DebuggableObjects => registeredDebuggableObjects.Value;

    public static void RegisterDebuggableObject(object debuggable)
    {
        if (!registeredDebuggableObjects.Value.Contains(debuggable)) registeredDebuggableObjects.Value.Add(debuggable);
    }

    public static void UnregisterDebuggableObject(object debuggable) => registeredDebuggableObjects.Value.Remove(debuggable);
}
