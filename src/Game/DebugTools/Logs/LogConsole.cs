/*
 * Collects log entries and shows them in a panel, with the number of errors on its button. Log
 * only puts an entry into a concurrent queue; Update moves what has arrived into the plain queue,
 * cuts that to the log processor's limit and calls Show. LogList then turns the entries into
 * coloured rows.
 */
using System.Collections.Concurrent;
using Engine.Drawing;
using Engine.Interface;
using Game.Core.Logging;

namespace Game.DebugTools.Logs;

/// <summary>The newest lines of the log, in a panel that a button opens. The button counts the errors.</summary>
public sealed class LogConsole : Behaviour, ILogListener, IFilter
{
    [Field] private SceneObject panel;
    [Field] private LogList list;
    [Field] private Label opener;
    /// <summary>While it is on, only warnings and faults are taken down.</summary>
    [Field] private Toggle quiet;

    /// <summary>
    /// Lets Log be called from any thread. The plain queue below has no such protection and should
    /// be touched only where Update runs.
    /// </summary>
    private readonly ConcurrentQueue<LogInfo> arrived = [];
    private readonly Queue<LogInfo> entries = [];

    /// <summary>
    /// Entries that arrived after the last Update are not included yet. A fault's text takes the
    /// place of the message.
    /// </summary>
    public string GetAllLogs() => string.Join('\n', entries.Select(static entry => $"[{entry.Severity}] {entry.Fault ?? entry.Message}"));

    public void TogglePanel()
    {
        panel.SetActive(!panel.IsActive);
        // Has to follow SetActive, because Show fills the list only while the panel is active;
        // this is how a panel that is opened catches up.
        Show();
    }

    public void Clear()
    {
        // Entries still waiting in the other queue are not removed and appear at the next Update.
        entries.Clear();
        Show();
    }

    void ILogListener.Log(LogInfo info) => arrived.Enqueue(info);
    /// <summary>
    /// An entry that carries a fault passes even at info level.
    /// </summary>
    bool IFilter.ShouldDiscardLog(LogEntry entry) => quiet.IsOn && entry.Level == LogLevel.Info && !entry.IsFault;

    protected override void Initialize()
    {
        LogProcessor.AddLogListener(this, populateWithExistingMessages: true);
        LogProcessor.AddFilter(this);
    }

    protected override void Update()
    {
        // Saves counting the errors and building all rows again when nothing new has come in.
        if (arrived.IsEmpty) return;
        while (arrived.TryDequeue(out LogInfo info)) entries.Enqueue(info);
        while (entries.Count > LogProcessor.MaxMessagesToKeep) entries.Dequeue();
        Show();
    }

    private void Show()
    {
        int errors = entries.Count(static entry => entry.IsFault);
        opener.Text = errors == 0 ? "Log" : $"Log <color=#FF8A80>{errors}</color>";
        if (panel.IsActive) list.Show(entries);
    }
}

/// <summary>One row for each line, the newest entry on top.</summary>
public sealed class LogList : ListView
{
    [Field] private Color infoColor, warningColor, errorColor;

    private (LogLevel Severity, string Text)[] rows = [];

    public void Show(IEnumerable<LogInfo> entries)
    {
        // Only the entries are reversed; the lines within one keep their order, so a stack trace
        // still reads downwards. A message of two lines gives two rows, the first with the time
        // stamp, and all rows of a fault count as errors.
        rows = [.. from entry in entries.Reverse()
                   from line in $"{entry.AbsoluteTimeStampText}  {entry.Fault ?? Describe(entry)}".Split('\n', StringSplitOptions.RemoveEmptyEntries)
                   select (entry.IsFault ? LogLevel.Error : entry.Severity, line)];
        // The rows have to be replaced first, since UpdateViewsHolder looks them up by item index.
        ResetItems(rows.Length, keepPosition: true);
    }

    /// <summary>
    /// Used only for entries without a fault: an error then gets a second, indented line with the
    /// place it was logged from.
    /// </summary>
    private static string Describe(LogInfo entry) =>
        entry.Severity == LogLevel.Error ? $"{entry.Message}\n    {entry.OriginatingSourceLocation?.FormattedMethodNameWithFileName}" : entry.Message;

    protected override void UpdateViewsHolder(ViewsHolder holder)
    {
        Label label = holder.Root.GetComponent<Label>();
        (LogLevel severity, label.Text) = rows[holder.ItemIndex];
        label.Color = severity switch { LogLevel.Error => errorColor, LogLevel.Warning => warningColor, _ => infoColor };
    }
}
