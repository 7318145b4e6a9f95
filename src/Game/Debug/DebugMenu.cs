using Game.Variables;

namespace Game.Debug;

/// <summary>Where services offer their debug actions.</summary>
public static class DebugMenu
{
    private static readonly PerRun<List<object>> registeredDebuggableObjects = new(static () => []);
    private static readonly PerRun<StringVariable> debugMenuLog = new();

    /// <summary>In the order of registration.</summary>
    public static IReadOnlyList<object> DebuggableObjects => registeredDebuggableObjects.Value;

    public static void RegisterDebuggableObject(object debuggable)
    {
        if (!registeredDebuggableObjects.Value.Contains(debuggable)) registeredDebuggableObjects.Value.Add(debuggable);
    }

    /// <summary>What the menu shows as its report, while there is a menu.</summary>
    public static StringVariable DebugMenuLog { get => debugMenuLog.Value; set => debugMenuLog.Value = value; }

    /// <summary>Shows a report in place of the one before.</summary>
    public static void Log(string message)
    {
        if (DebugMenuLog != null) DebugMenuLog.Value = message;
    }

    public static void UnregisterDebuggableObject(object debuggable) => registeredDebuggableObjects.Value.Remove(debuggable);
}
