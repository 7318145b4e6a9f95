namespace Engine.Running;

public enum LogLevel { Info, Warning, Error }

public readonly record struct LogEntry(LogLevel Level, string Message, string Stack);

/// <summary>The game's log. Callable from every thread.</summary>
public static class Log
{
    private static readonly PerRun<Action<LogEntry>> written = new();

    /// <summary>Raised on the thread that writes. Lasts for one run.</summary>
    public static event Action<LogEntry> Written
    {
        add => written.Value += value;
        remove => written.Value -= value;
    }

    /// <summary>Entries below this level are dropped.</summary>
    public static LogLevel Least { get; set; } = LogLevel.Info;

    public static void Info(string message) => Write(LogLevel.Info, message, null);
    public static void Warning(string message) => Write(LogLevel.Warning, message, null);
    public static void Error(string message) => Write(LogLevel.Error, message, null);
    public static void Exception(Exception fault) => Write(LogLevel.Error, $"{fault.GetType().Name}: {fault.Message}", fault.ToString());

    private static void Write(LogLevel level, string message, string stack)
    {
        if (level < Least) return;
        LogEntry entry = new(level, message, stack);
        Run.WriteToHost(entry);
        Action<LogEntry> listeners = written.Value;
        if (listeners == null) return;
        try
        {
            listeners(entry);
        }
        catch (Exception fault)
        {
            Run.WriteToHost(new(LogLevel.Error, "A log listener failed.", fault.ToString()));
        }
    }
}
