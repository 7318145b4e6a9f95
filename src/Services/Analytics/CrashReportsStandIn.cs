using System.Collections.Concurrent;
using System.Text.Json;
using Engine.Running;
using Game.Reporting;
using Services.StandIns;

namespace Services.Analytics;

/// <summary>Adds each fault, the first time that it happens in a run, to "reports.jsonl", with the keys that the game has set.</summary>
public sealed class CrashReportsStandIn : StandIn, ICrashReporter
{
    private readonly ConcurrentDictionary<string, string> keys = [];
    private readonly ConcurrentDictionary<string, bool> reported = [];

    protected override bool NeedsNetwork => false;
    private bool IsAvailable => Condition is Condition.Working or Condition.Slow;

    public void CheckAndFixDependencies(Action<bool> onChecked) => Later(() => onChecked(IsAvailable));
    public void SetCustomKey(string key, string value) => keys[key] = value;

    protected override void Connect()
    {
        CrashReporter.Implementation = this;
        Log.Written += Report;
    }

    /// <summary>Writes at once: the program may not live to do it later.</summary>
    private void Report(LogEntry entry)
    {
        if (entry.Stack == null || !IsAvailable || !reported.TryAdd(entry.Stack, true)) return;
        Journal.Append(Folder, "reports.jsonl",
            JsonSerializer.Serialize(new { time = Clock.UtcNow, version = Application.Version, fault = entry.Stack, keys }));
    }
}
