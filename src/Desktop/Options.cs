/*
 * Turns the command line into one Options object, which the host and the main loop are given.
 * Parse walks through the arguments in pairs of name and value, except for two switches that stand
 * alone, and checks each value on the way. The first wrong argument ends it with a StartException
 * that carries the usage text. If a name comes twice, the later value wins.
 */
using System.Globalization;

namespace Desktop;

/// <summary>
/// Auto comes first and is thereby the default when --renderer is not given.
/// </summary>
public enum Renderer { Auto, Gl, Memory }

/// <summary>What the command line asks for. Everything beyond the renderer serves tests and measuring.</summary>
public sealed record Options
{
    public const string Usage = """
        OneOldCue [options]
          --renderer gl|memory   draw with the graphics card or in memory; by itself it takes what works
          --size WxH             size of the window; without it 1280x720, or less on a small display
          --data FOLDER          keep progress there; a second game needs a folder of its own
          --debug                bring the debug menu, its hot keys and the log console
          --screenshot FILE      save a PNG of what the window shows ...
          --after SECONDS        ... that long after the first frame
          --quit-after SECONDS   close the game that long after the first frame
          --measure              draw as fast as possible and print times and memory at the end
        """;

    public Renderer Renderer { get; private set; }
    public int Width { get; private set; } = 1280;
    public int Height { get; private set; } = 720;
    /// <summary>
    /// Tells a size that was typed from the default, even where both are 1280x720.
    /// </summary>
    public bool IsSizeAsked { get; private set; }
    public string DataFolder { get; private set; } = DesktopHost.OwnFolder("Progress");
    public string Screenshot { get; private set; }
    public double ScreenshotAfter { get; private set; }
    /// <summary>
    /// No time reaches infinity, so the main loop's comparison stays false unless --quit-after is
    /// given.
    /// </summary>
    public double QuitAfter { get; private set; } = double.PositiveInfinity;
    public bool Measure { get; private set; }
    public bool Debug { get; private set; }

    /// <exception cref="StartException">An argument is wrong.</exception>
    public static Options Parse(string[] arguments)
    {
        Options options = new();
        for (int i = 0; i < arguments.Length; i++)
        {
            string name = arguments[i];
            if (name is "--measure" or "--debug")
            {
                // The |= keeps what an earlier argument set: --measure after --debug leaves Debug
                // true.
                options.Measure |= name == "--measure";
                options.Debug |= name == "--debug";
                continue;
            }
            // Steps over the value as well: for --size 800x600 --debug, the loop goes on at index
            // 2. A last argument without a value fails here before its name is looked at, hence
            // the wording.
            string value = i + 1 < arguments.Length ? arguments[++i] : throw Wrong($"{name} needs a value, or is unknown.");
            switch (name)
            {
                case "--renderer" when value is "gl" or "memory":
                    options.Renderer = value == "gl" ? Renderer.Gl : Renderer.Memory;
                    break;
                // Takes exactly two parts around a small x; 800 or 800x600x2 ends in the default
                // case.
                case "--size" when value.Split('x') is [string width, string height]:
                    options.Width = Pixels(width);
                    options.Height = Pixels(height);
                    options.IsSizeAsked = true;
                    break;
                case "--data" when value.Length > 0:
                    options.DataFolder = Path.GetFullPath(value);
                    break;
                case "--screenshot":
                    options.Screenshot = value;
                    break;
                case "--after":
                    options.ScreenshotAfter = Seconds(value);
                    break;
                case "--quit-after":
                    options.QuitAfter = Seconds(value);
                    break;
                default:
                    throw Wrong($"{name} {value} is not understood.");
            }
        }
        return options;
    }

    /// <summary>
    /// Returns the exception and leaves throwing to the caller, so that throw can stand inside the
    /// expressions here.
    /// </summary>
    private static StartException Wrong(string what) => new($"{what}\n{Usage}");

    /// <summary>
    /// Accepts 1 to 16384; zero, negative numbers and text that overflows an int are refused.
    /// </summary>
    private static int Pixels(string text) =>
        int.TryParse(text, CultureInfo.InvariantCulture, out int pixels) && pixels is > 0 and <= 16384
            ? pixels : throw Wrong($"{text} is not a width or height in pixels.");

    /// <summary>
    /// NaN fails the comparison and is refused like a negative number; 0 is allowed.
    /// </summary>
    private static double Seconds(string text) =>
        double.TryParse(text, CultureInfo.InvariantCulture, out double seconds) && seconds >= 0
            ? seconds : throw Wrong($"{text} is not a number of seconds.");
}
