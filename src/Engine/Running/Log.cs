using System.Diagnostics;
using Engine.Objects;

namespace Engine.Running;

public enum LogLevel { Info, Warning, Error }

public readonly record struct LogEntry(LogLevel Level, string Message, string Stack)
{
    /// <summary>What the entry belongs to, if its writer says so.</summary>
    public string Channel { get; init; }
    /// <summary>The object that the entry is about, or null.</summary>
    public EngineObject Source { get; init; }
    /// <summary>Whether something went wrong, at whatever level it is told.</summary>
    public bool IsFault => Level == LogLevel.Error || Stack != null;
}

/// <summary>The game's log. Callable from every thread.</summary>
[StackTraceHidden]
public static class Log
{
    private static readonly PerRun<Action<LogEntry>> written = new();
    private static readonly PerRun<LogLevel> least = new();

    /// <summary>Keeps what a listener writes from reaching the listeners again.</summary>
    [ThreadStatic] private static bool isTelling;

    /// <summary>Raised on the thread that writes. Lasts for one run.</summary>
    public static event Action<LogEntry> Written
    {
        add => written.Value += value;
        remove => written.Value -= value;
    }

    /// <summary>Entries below this level are dropped.</summary>
    public static LogLevel Least
    {
        get => least.Value;
        set => least.Value = value;
    }

    public static void Info(string message) => Write(LogLevel.Info, message, null);
    public static void Warning(string message) => Write(LogLevel.Warning, message, null);
    public static void Error(string message) => Write(LogLevel.Error, message, null);
    public static void Exception(Exception fault) => Write(LogLevel.Error, $"{fault.GetType().Name}: {fault.Message}", fault.ToString());

    /// <summary>Writes an entry whatever its level.</summary>
    public static void Always(LogEntry entry)
    {
        Run.WriteToHost(entry);
        if (!isTelling && written.Value is { } listeners) Tell(listeners, entry);
    }

    private static void Write(LogLevel level, string message, string stack)
    {
        if (level >= least.Value) Always(new(level, message, stack));
    }

    private static void Tell(Action<LogEntry> listeners, LogEntry entry)
    {
        isTelling = true;
        foreach (Action<LogEntry> listener in Delegate.EnumerateInvocationList(listeners))
        {
            try
            {
                listener(entry);
            }
            catch (Exception fault)
            {
                Run.WriteToHost(new(LogLevel.Error, "A log listener failed.", fault.ToString()));
            }
        }
        isTelling = false;
    }
}
