using System.Numerics;

namespace Engine.Hosting;

/// <summary>What a run needs of the world around it. The desktop gives it a window's; a test gives it its own.</summary>
public abstract class Host
{
    /// <summary>Seconds on a clock that never jumps and counts while the game sleeps.</summary>
    public abstract double Seconds { get; }
    public abstract DateTime UtcNow { get; }
    public virtual DateTime LocalNow => UtcNow.ToLocalTime();
    public abstract int RandomSeed { get; }

    /// <summary>The drawing area in device pixels. A minimised window may report zero.</summary>
    public abstract Vector2 PixelSize { get; }
    public virtual float Dpi => 96;
    /// <summary>Parts of the screen, in device pixels, that controls must keep free.</summary>
    public virtual Insets SafeInsets => default;

    /// <summary>Follows what changes on a surface that keeps its picture from frame to frame; null where it does not.</summary>
    public Drawing.Damage Damage { get; set; }

    /// <summary>Frames a second that the game wants at most.</summary>
    public double FrameRate { get; set; } = 60;

    /// <summary>Folder the game alone writes its progress to.</summary>
    public abstract string DataFolder { get; }
    /// <summary>Folder for what can be downloaded again.</summary>
    public abstract string CacheFolder { get; }
    /// <summary>Whether the run was started for a developer. Only then does content/debug count as content.</summary>
    public abstract bool HasDebugTools { get; }
    /// <summary>Folder of the content that ships with the program.</summary>
    public abstract string ContentFolder { get; }
    /// <summary>Folder for what stands in for the outside world, which all games on this machine share.</summary>
    public abstract string StandInFolder { get; }

    /// <summary>What whoever starts the game has set on this machine, or null. Callable from every thread.</summary>
    public abstract string Setting(string group, string name);

    /// <summary>Where sound goes, or null for silence.</summary>
    public virtual ISoundDevice Sound => null;
    public virtual string Clipboard { get; set; } = "";
    public virtual bool KeepAwake { get; set; }
    /// <summary>Hands an address to the program that the player has for its kind.</summary>
    public virtual void OpenAddress(Uri address) { }
    /// <summary>The player's language and region, such as "en-US".</summary>
    public virtual string Locale => System.Globalization.CultureInfo.CurrentUICulture.Name;
    /// <summary>Receives every log entry, from any thread.</summary>
    public virtual void WriteLog(Running.LogEntry entry)
    {
        try
        {
            Console.WriteLine($"{entry.Level}: {entry.Stack ?? entry.Message}");
        }
        catch (IOException)
        {
            // The terminal was closed, or the disk that takes the output is full. The game goes on without it.
        }
    }

    /// <summary>Moves the input that arrived since the last frame into <paramref name="events"/>, oldest first.</summary>
    public abstract void TakeInput(List<InputEvent> events);
}

/// <summary>Distances from the four screen edges.</summary>
public readonly record struct Insets(float Left, float Top, float Right, float Bottom);
