using System.Diagnostics;
using BenchmarkDotNet.Attributes;

/// <summary>The program's first frame has to stand within 0.7 s of its start. Needs a display; run it with --inProcess.</summary>
public class StartBenchmarks
{
    private static readonly string program = AppContext.BaseDirectory.Replace(
        Path.Combine("benchmarks", "bin"), Path.Combine("src", "Desktop", "bin")) + "OneOldCue";

    private Process game;

    [Benchmark]
    public void StartToFirstFrame()
    {
        game = Process.Start(new ProcessStartInfo(program, "--measure --quit-after 0") { RedirectStandardOutput = true, RedirectStandardError = true });
        while (game.StandardOutput.ReadLine() is { } line && !line.StartsWith("first frame")) { }
    }

    [IterationCleanup]
    public void EndGame()
    {
        game.StandardOutput.ReadToEnd();
        game.WaitForExit();
        if (game.ExitCode != 0) throw new InvalidOperationException("The program did not start.");
    }
}
