using System.Diagnostics;
using System.Globalization;
using EngineLog = Engine.Running.Log;

namespace Game.Core.Logging;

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
[StartHooks, StackTraceHidden]
public static class LogProcessor
{
    public const int MaxMessagesToKeep = 1000;

    private sealed class State
    {
        public readonly Queue<LogInfo> RecentMessages = new(MaxMessagesToKeep);
        public readonly List<ILogListener> Listeners = [];
        public readonly List<IFilter> Filters = [];
        public bool ForwardMessages = true, AlreadyLogging;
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

    /// <summary>Whether what is written here also goes where the rest of the log goes.</summary>
    public static bool ForwardMessages
    {
        get => state.Value.ForwardMessages;
        set => state.Value.ForwardMessages = value;
    }

    extension(EngineLog)
    {
        /// <summary>Writes an information that no build leaves out.</summary>
        /// <param name="isFault">Whether it tells all of a fault, for the crash reports to take.</param>
        public static void LogRelease(object message, bool isFault = false) => Write(new(LogLevel.Info, $"{message}", isFault ? $"{message}" : null));
    }

    /// <summary>Writes a line whatever the log's least level.</summary>
    /// <param name="message">With parameters, the format that they are put into.</param>
    public static void Log(string channel, EngineObject source, LogLevel severity, object message, params object[] par)
    {
        string text = par.Length > 0 && message is string format ? string.Format(CultureInfo.InvariantCulture, format, par) : $"{message}";
        Write(new(severity, text, null) { Channel = channel, Source = source });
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
    private static void Start() => EngineLog.Written += Remember;

    private static void Write(LogEntry entry)
    {
        if (ForwardMessages) EngineLog.Always(entry);
        else Remember(entry);
    }

    private static void Remember(LogEntry entry)
    {
        State all = state.Value;
        lock (all)
        {
            if (all.AlreadyLogging) return; // a listener's own line
            all.AlreadyLogging = true;
            try
            {
                Tell(all, entry);
            }
            catch (Exception fault)
            {
                EngineLog.Exception(fault);
            }
            all.AlreadyLogging = false;
        }
    }

    private static void Tell(State all, LogEntry entry)
    {
        if (all.Filters.Exists(filter => filter.ShouldDiscardLog(entry))) return;
        all.Listeners.RemoveAll(static listener => listener is EngineObject owner && owner == null);
        // Files and lines take long to find, so that is done only where somebody looks.
        LogInfo info = new(entry, new StackTrace(fNeedFileInfo: all.Listeners.Count > 0));
        if (all.RecentMessages.Count == MaxMessagesToKeep) all.RecentMessages.Dequeue();
        all.RecentMessages.Enqueue(info);
        foreach (ILogListener listener in all.Listeners) listener.Log(info);
    }
}
