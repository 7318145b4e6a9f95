using Game.Core;

namespace Game.Analytics.Client;

/// <summary>What analytics say about their own work. It goes only to whoever listens, on the thread that says it.</summary>
public sealed class TallyonLogger : SingletonAsset<TallyonLogger>
{
    public event Action<string> OnLogErrorReceived;
    public event Action<string> OnLogWarningReceived;
    public event Action<string> OnLogInfoReceived;

    [Field] public bool LogErrors { get; set; } = true;
    [Field] public bool LogWarnings { get; set; } = true;
    [Field] public bool LogInfo { get; set; }
    /// <summary>Whether whole events and replies are told. They hold receipts and tokens, so this is for development only.</summary>
    [Field] public bool LogContents { get; set; }

    public void Info(string line)
    {
        if (LogInfo) OnLogInfoReceived?.Invoke(line);
    }

    /// <summary>An info line that shows what is sent or received.</summary>
    public void Contents(string line)
    {
        if (LogContents) Info(line);
    }

    public void Warning(string line)
    {
        if (LogWarnings) OnLogWarningReceived?.Invoke(line);
    }

    public void Error(string line)
    {
        if (LogErrors) OnLogErrorReceived?.Invoke(line);
    }
}
