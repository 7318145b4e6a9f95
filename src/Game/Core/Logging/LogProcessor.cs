namespace Game.Core.Logging;

/// <summary>One line of the log, with the moment it was written.</summary>
public sealed record LogInfo(LogLevel Severity, string Message, string Callstack, DateTime AbsoluteTimeStamp, double RelativeTimeStamp);

/// <summary>Remembers the newest lines of the log for those who show them.</summary>
[StartHooks]
public static class LogProcessor
{
    public const int MaxMessagesToKeep = 1000;

    private static readonly PerRun<Queue<LogInfo>> recentMessages = new(static () => new(MaxMessagesToKeep));

    /// <summary>Oldest first.</summary>
    public static LogInfo[] RecentMessages
    {
        get
        {
            Queue<LogInfo> messages = recentMessages.Value;
            lock (messages) return [.. messages];
        }
    }

    [BeforeFirstScene]
    private static void Start() => Log.Written += Remember;

    private static void Remember(LogEntry entry)
    {
        LogInfo info = new(entry.Level, entry.Message, entry.Stack, Clock.LocalNow, Clock.Seconds);
        Queue<LogInfo> messages = recentMessages.Value;
        lock (messages)
        {
            if (messages.Count == MaxMessagesToKeep) messages.Dequeue();
            messages.Enqueue(info);
        }
    }
}
