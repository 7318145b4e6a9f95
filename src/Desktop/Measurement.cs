using System.Diagnostics;
using Game.States;

namespace Desktop;

/// <summary>Times the start and the frames after it, for benchmarks.</summary>
internal sealed class Measurement
{
    private readonly double start = SinceProcessStart;
    private readonly Stopwatch sinceFirstFrame = new(), sinceLastFrame = new();
    private double longestLoading, longestPlaying;
    private bool isPlayable;
    private long allocated;

    private static double SinceProcessStart => (DateTime.Now - Process.GetCurrentProcess().StartTime).TotalSeconds;

    public void FrameShown()
    {
        double frame = sinceLastFrame.Elapsed.TotalMilliseconds;
        sinceLastFrame.Restart();
        if (!sinceFirstFrame.IsRunning)
        {
            Console.WriteLine($"first frame after {SinceProcessStart:0.00} s, of which {start:0.00} s before the program's own code");
            allocated = GC.GetTotalAllocatedBytes();
            sinceFirstFrame.Restart();
            return;
        }
        if (sinceFirstFrame.Elapsed.TotalSeconds > 1) longestPlaying = Math.Max(longestPlaying, frame);
        if (isPlayable) return;
        longestLoading = Math.Max(longestLoading, frame);
        isPlayable = StateIdentifiers.MainMenuState.IsFocused || StateIdentifiers.GameplayState.IsOpen;
        if (isPlayable) Console.WriteLine($"it can be played after {SinceProcessStart:0.00} s, the longest frame on the way took {longestLoading:0} ms");
    }

    public void Print(int frames)
    {
        using Process process = Process.GetCurrentProcess();
        Console.WriteLine($"{frames / sinceFirstFrame.Elapsed.TotalSeconds:0} frames/s, the longest after the first second took {longestPlaying:0.0} ms");
        Console.WriteLine($"{(GC.GetTotalAllocatedBytes() - allocated) / Math.Max(1, frames)} bytes allocated a frame");
        Console.WriteLine($"{process.PeakWorkingSet64 / 1e6:0} MB memory at most, {process.WorkingSet64 / 1e6:0} MB at the end");
    }
}
