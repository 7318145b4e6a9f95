using System.Text.Json;
using Engine.Objects;
using Engine.Running;
using Game.Core;

namespace Services.StandIns;

public enum Condition { Working, Slow, Failing, Offline }

/// <summary>
/// Answers in the place of a server or of a phone's service, late and on another thread as they would.
/// Each is an asset whose name is also that of its settings and of its folder.
/// </summary>
[StartHooks]
public abstract class StandIn : DataAsset
{
    private readonly Lock queueLock = new();
    private Task lastAnswer = Task.CompletedTask;
    private Condition condition;
    private string folder;
    private volatile bool hasEnded;

    /// <summary>Begins as the setting "condition" says. Without a network, all that need one are offline.</summary>
    public Condition Condition
    {
        get => NeedsNetwork && !DeviceInfo.IsNetworkReachable ? Condition.Offline : condition;
        set => condition = value;
    }

    public static TimeSpan UsualDelay { get; set; } = TimeSpan.FromMilliseconds(4);

    /// <summary>How long an answer takes while the stand-in is slow.</summary>
    public TimeSpan SlowDelay { get; set; } = TimeSpan.FromSeconds(5);

    /// <summary>Where it keeps what it remembers. Other games on this machine share it.</summary>
    public string Folder => Directory.CreateDirectory(folder).FullName;

    protected virtual bool NeedsNetwork => true;

    /// <summary>Takes its place at the game's outer edge. Called before the first scene, so it leaves files and sockets for later.</summary>
    protected abstract void Connect();

    protected override void OnAssetDestroyed() => hasEnded = true;

    /// <summary>What the machine's settings say, or null.</summary>
    protected string Setting(string name) => Application.Setting(Name, name);

    /// <summary>The time that an answer takes.</summary>
    protected Task Delay(CancellationToken cancellation = default) => Task.Delay(Condition == Condition.Slow ? SlowDelay : UsualDelay, cancellation);

    /// <summary>Gives an answer on a worker, after those before it. When the game ends, answers still to come are lost.</summary>
    protected void Later(Action answer)
    {
        lock (queueLock) lastAnswer = Give(lastAnswer);

        async Task Give(Task earlier)
        {
            await Task.WhenAll(earlier, Delay()).ConfigureAwait(ConfigureAwaitOptions.ForceYielding);
            if (!hasEnded) Guard.Call(answer);
        }
    }

    /// <summary>What a file in <see cref="Folder"/> holds as JSON. A missing or spoilt one holds nothing.</summary>
    protected T Recall<T>(string file, T nothing)
    {
        string path = Path.Combine(folder, file);
        try
        {
            return File.Exists(path) ? JsonSerializer.Deserialize<T>(File.ReadAllText(path)) ?? nothing : nothing;
        }
        catch (Exception fault) when (fault is JsonException or IOException)
        {
            Log.Warning($"{Name} cannot read {path} and goes on without it: {fault.Message}");
            return nothing;
        }
    }

    protected void Remember<T>(string file, T value) => FileSystem.WriteWhole(Path.Combine(folder, file), JsonSerializer.Serialize(value));

    [BeforeFirstScene]
    private static void ConnectAll()
    {
        DeviceInfo.IsNetworkReachable = ReadCondition("Network") != Condition.Offline;
        foreach (StandIn standIn in Loaded.All<StandIn>())
        {
            standIn.folder = Path.Combine(Application.Setting("StandIns", "folder") ?? Application.StandInFolder, standIn.Name);
            standIn.condition = ReadCondition(standIn.Name);
            Guard.Call(standIn.Connect);
        }
    }

    private static Condition ReadCondition(string name)
    {
        if (Application.Setting(name, "condition") is not { } text) return Condition.Working;
        if (!Enum.TryParse(text, ignoreCase: true, out Condition read)) Log.Warning($"{name} can be working, slow, failing or offline, but not \"{text}\".");
        return read;
    }
}
