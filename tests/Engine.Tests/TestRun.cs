using System.Reflection;
using Engine.Hosting;
using Engine.Running;
using SkiaSharp;

[assembly: Xunit.v3.Parallelization(Mode = Xunit.Sdk.ParallelMode.None)]

namespace Engine.Tests;

/// <summary>A run of the engine over content that a test writes, without a window.</summary>
public sealed class TestRun : IDisposable
{
    /// <summary>The tests' own types, and the game's where it is the game that is tested.</summary>
    private static readonly Assembly[] tested =
    [
        typeof(TestRun).Assembly,
        .. typeof(TestRun).Assembly.GetReferencedAssemblies().Where(static name => name.Name is "Game" or "Services").Select(Assembly.Load),
    ];

    private readonly DirectoryInfo folder = Directory.CreateTempSubdirectory("engine-tests-");
    private readonly Run run;

    /// <param name="files">Paths and texts of the content; an empty scene "First" is always there.</param>
    public TestRun(params (string Path, string Text)[] files)
    {
        Write("scenes/First.json", "{ \"objects\": [] }");
        foreach ((string path, string text) in files) Write(path, text);
        Host = new(folder.FullName);
        run = new(Host, tested);
        run.Start("First");
    }

    public static string Repository { get; } = FindRepository();

    public HeadlessHost Host { get; }
    public IEnumerable<string> Errors => Host.Logged.Where(static entry => entry.Level == LogLevel.Error).Select(static entry => entry.Message);

    /// <param name="seconds">Time that passes.</param>
    /// <param name="canvas">What to draw on, if at all.</param>
    public void Frame(double seconds = 1 / 60.0, SKCanvas canvas = null)
    {
        Host.Advance(seconds);
        run.Frame(canvas);
    }

    public void Frames(int count)
    {
        for (int i = 0; i < count; i++) Frame();
    }

    /// <summary>Goes on by a frame and draws it, as a PNG file.</summary>
    public byte[] Picture()
    {
        using SKSurface surface = SKSurface.Create(new SKImageInfo((int)Host.Size.X, (int)Host.Size.Y));
        Frame(canvas: surface.Canvas);
        using SKImage image = surface.Snapshot();
        using SKData data = image.Encode(SKEncodedImageFormat.Png, 100);
        return data.ToArray();
    }

    public void Close() => run.Close();
    public void SetPaused(bool paused) => run.SetPaused(paused);
    public void SetFocused(bool focused) => run.SetFocused(focused);

    public void Dispose()
    {
        run.Close();
        Host.Dispose();
        folder.Delete(true);
    }

    private void Write(string path, string text)
    {
        string file = Path.Combine(folder.FullName, path);
        Directory.CreateDirectory(Path.GetDirectoryName(file));
        File.WriteAllText(file, text);
    }

    private static string FindRepository()
    {
        string folder = AppContext.BaseDirectory;
        while (!File.Exists(Path.Combine(folder, "global.json"))) folder = Path.GetDirectoryName(folder);
        return folder;
    }
}
