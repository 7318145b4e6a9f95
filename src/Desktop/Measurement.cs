using System.Diagnostics;
using Game.States;

namespace Desktop;

/// <summary>Times the start and the frames after it, for benchmarks.</summary>
internal sealed class Measurement
{
    private readonly double start = SinceProcessStart;
    private readonly Stopwatch sinceFirstFrame = new(), sinceLastFrame = new();
    private TimeSpan longestFrame;
    private bool isPlayable;
    private long allocated;
    private TimeSpan lastFrame, longest;

    private static double SinceProcessStart => (DateTime.Now - Process.GetCurrentProcess().StartTime).TotalSeconds;

    public void FrameShown()
    {
        if (!sinceFirstFrame.IsRunning)
        {
            Console.WriteLine($"first frame after {SinceProcessStart:0.00} s, of which {start:0.00} s before the program's own code");
            allocated = GC.GetTotalAllocatedBytes();
            sinceFirstFrame.Restart();
        }
        else if (!isPlayable)
        {
            if (sinceLastFrame.Elapsed > longestFrame) longestFrame = sinceLastFrame.Elapsed;
            isPlayable = StateIdentifiers.MainMenuState.IsFocused;
            if (isPlayable) Console.WriteLine($"first screen to play on after {SinceProcessStart:0.00} s, the longest frame on the way took {longestFrame.TotalMilliseconds:0} ms");
        }
        sinceLastFrame.Restart();
    }

    /// <summary>Takes note of a frame, once the game has settled.</summary>
    public void FrameShown()
    {
        TimeSpan now = sinceFirstFrame.Elapsed;
        if (lastFrame.TotalSeconds > 1 && now - lastFrame > longest) longest = now - lastFrame;
        lastFrame = now;
    }

    public void Print(int frames)
    {
        using Process process = Process.GetCurrentProcess();
        Console.WriteLine($"{frames / sinceFirstFrame.Elapsed.TotalSeconds:0} frames/s, the longest after the first second took {longest.TotalMilliseconds:0.0} ms");
        Console.WriteLine($"{(GC.GetTotalAllocatedBytes() - allocated) / Math.Max(1, frames)} bytes allocated a frame");
        Console.WriteLine($"{process.PeakWorkingSet64 / 1e6:0} MB memory at most, {process.WorkingSet64 / 1e6:0} MB at the end");
    }
}
