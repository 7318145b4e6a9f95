using System.Diagnostics;
using BenchmarkDotNet.Attributes;
using Desktop;

/// <summary>The program's first frame has to stand within 0.4 s of its start. Needs a display; run it with --inProcess.</summary>
public class StartBenchmarks
{
    private static readonly string program = AppContext.BaseDirectory.Replace(
        Path.Combine("benchmarks", "bin"), Path.Combine("src", "Desktop", "bin")) + "OneOldCue";

    /// <summary>A folder of its own leaves the player's progress alone, and a game that is open.</summary>
    private readonly DirectoryInfo progress = Directory.CreateTempSubdirectory("one-old-cue-");
    private Process game;

    [GlobalSetup]
    public void RequireDisplay()
    {
        using DesktopHost host = new(Options.Parse(["--renderer", "memory"]));
        host.OpenWindow();
    }

    [Benchmark]
    public void StartToFirstFrame()
    {
        game = Process.Start(new ProcessStartInfo(program, ["--measure", "--quit-after", "0", "--data", progress.FullName])
        {
            RedirectStandardOutput = true,
            RedirectStandardError = true,
        });
        while (game.StandardOutput.ReadLine() is { } line && !line.StartsWith("first frame")) { }
    }

    [IterationCleanup]
    public void EndGame()
    {
        game.StandardOutput.ReadToEnd();
        game.WaitForExit();
        if (game.ExitCode != 0) throw new InvalidOperationException("The program did not start.");
    }

    [GlobalCleanup]
    public void ForgetProgress() => progress.Delete(true);
}
