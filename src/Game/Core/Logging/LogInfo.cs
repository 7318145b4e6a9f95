using System.Diagnostics;

namespace Game.Core.Logging;

/// <summary>One line of the log, with the moment and the place where it was written.</summary>
public sealed class LogInfo(LogEntry entry, StackTrace trace)
{
    private LogStackFrame[] callstack;

    public EngineObject Source => entry.Source;
    public string Channel => entry.Channel ?? "";
    public LogLevel Severity => entry.Level;
    public string Message => entry.Message;
    public bool IsFault => entry.IsFault;
    /// <summary>All that an exception tells of itself; null for any other line.</summary>
    public string Fault => entry.Stack;

    /// <summary>From the innermost call outwards, without the log's own.</summary>
    public IReadOnlyList<LogStackFrame> Callstack => callstack ??= LogStackFrame.Read(entry.Stack ?? trace.ToString());
    public LogStackFrame OriginatingSourceLocation => Callstack.FirstOrDefault();

    public DateTime AbsoluteTimeStamp { get; } = Clock.LocalNow;
    /// <summary>In seconds since the game started.</summary>
    public double RelativeTimeStamp { get; } = Clock.Seconds;
    public string AbsoluteTimeStampText => $"{AbsoluteTimeStamp:HH:mm:ss}";
    public string RelativeTimeStampText => $"{RelativeTimeStamp:0.000}";
}
