using System.Numerics;
using Engine.Running;

namespace Engine.Hosting;

/// <summary>A world without a window, sound or waiting: the clock moves when it is told to, and so do the hands.</summary>
public class HeadlessHost : Host, IDisposable
{
    private readonly Queue<InputEvent> input = new();
    private readonly string ownFolder;
    private double seconds;

    /// <param name="contentFolder">Where the run's content lies.</param>
    /// <param name="dataFolder">Where progress is kept; a fresh temporary folder if left out.</param>
    public HeadlessHost(string contentFolder, string dataFolder = null)
    {
        ContentFolder = contentFolder;
        if (dataFolder == null) ownFolder = Directory.CreateTempSubdirectory("one-old-cue-").FullName;
        DataFolder = dataFolder ?? Path.Combine(ownFolder, "data");
        CacheFolder = Path.Combine(ownFolder ?? dataFolder, "cache");
        StandInFolder = Path.Combine(ownFolder ?? dataFolder, "stand-ins");
    }

    public override double Seconds => seconds;
    public DateTime StartedAt { get; set; } = new(2030, 5, 1, 9, 0, 0, DateTimeKind.Utc);
    public override DateTime UtcNow => StartedAt.AddSeconds(seconds);
    public override DateTime LocalNow => UtcNow;
    public override int RandomSeed { get; } = 1;
    public Vector2 Size { get; set; } = new(1280, 720);
    public override Vector2 PixelSize => Size;
    public Insets Insets { get; set; }
    public override Insets SafeInsets => Insets;
    public override string DataFolder { get; }
    public override string CacheFolder { get; }
    public override bool HasDebugTools => Setting("Start", "debug") != null;
    public override string ContentFolder { get; }
    public override string StandInFolder { get; }
    /// <summary>By group and name, such as "Address.backend".</summary>
    public Dictionary<string, string> Settings { get; init; } = [];
    /// <summary>That of the machine if null.</summary>
    public string Language { get; set; } = "en-US";
    public override string Locale => Language ?? base.Locale;
    /// <summary>Takes the place of a sound device; silence unless set.</summary>
    public ISoundDevice Speaker { get; set; }
    public override ISoundDevice Sound => Speaker;
    public List<LogEntry> Logged { get; } = [];
    public List<Uri> OpenedAddresses { get; } = [];

    public override string Setting(string group, string name) => Settings.GetValueOrDefault($"{group}.{name}");

    public void Advance(double by) => seconds += by;
    public void Give(InputEvent happened) => input.Enqueue(happened);

    public override void OpenAddress(Uri address) => OpenedAddresses.Add(address);

    public override void TakeInput(List<InputEvent> events)
    {
        while (input.TryDequeue(out InputEvent happened)) events.Add(happened);
    }

    public override void WriteLog(LogEntry entry)
    {
        lock (Logged) Logged.Add(entry);
    }

    public void Dispose()
    {
        for (int attempt = 1; Directory.Exists(ownFolder); attempt++)
        {
            try
            {
                Directory.Delete(ownFolder, true);
            }
            catch (IOException) when (attempt < 5)
            {
                Thread.Sleep(20); // a worker of the run is finishing its last file
            }
        }
        GC.SuppressFinalize(this);
    }
}
