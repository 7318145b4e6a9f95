namespace Game.Core.Logging;

/// <summary>One line of the log, with the moment it was written.</summary>
public sealed record LogInfo(LogLevel Severity, string Message, string Callstack, DateTime AbsoluteTimeStamp, double RelativeTimeStamp);

/// <summary>Is told of every line, on the thread that writes it.</summary>
public interface ILogListener
{
    void Log(LogInfo info);
}

/// <summary>Keeps lines from being remembered and from reaching the listeners.</summary>
public interface IFilter
{
    bool ShouldDiscardLog(LogEntry entry);
}

/// <summary>Remembers the newest lines of the log for those who show them.</summary>
[StartHooks]
public static class LogProcessor
{
    public const int MaxMessagesToKeep = 1000;

    private sealed class State
    {
        public readonly Queue<LogInfo> RecentMessages = new(MaxMessagesToKeep);
        public readonly List<ILogListener> Listeners = [];
        public readonly List<IFilter> Filters = [];
    }

    private static readonly PerRun<State> state = new(static () => new());

    /// <summary>Oldest first.</summary>
    public static LogInfo[] RecentMessages
    {
        get
        {
            lock (state.Value) return [.. state.Value.RecentMessages];
        }
    }

    public static void AddLogListener(ILogListener listener, bool populateWithExistingMessages)
    {
        lock (state.Value)
        {
            if (populateWithExistingMessages) Array.ForEach(RecentMessages, listener.Log);
            state.Value.Listeners.Add(listener);
        }
    }

    public static void AddFilter(IFilter filter)
    {
        lock (state.Value) state.Value.Filters.Add(filter);
    }

    [BeforeFirstScene]
    private static void Start() => Log.Written += Remember;

    private static void Remember(LogEntry entry)
    {
        State all = state.Value;
        lock (all)
        {
            if (all.Filters.Exists(filter => filter.ShouldDiscardLog(entry))) return;
            LogInfo info = new(entry.Level, entry.Message, entry.Stack, Clock.LocalNow, Clock.Seconds);
            if (all.RecentMessages.Count == MaxMessagesToKeep) all.RecentMessages.Dequeue();
            all.RecentMessages.Enqueue(info);
            all.Listeners.RemoveAll(static listener => listener is EngineObject owner && owner == null);
            foreach (ILogListener listener in all.Listeners) listener.Log(info);
        }
    }
}
