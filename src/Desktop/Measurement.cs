using System.Diagnostics;

namespace Desktop;

/// <summary>Times the start and the frames after it, for benchmarks.</summary>
internal sealed class Measurement
{
    private readonly double start = (DateTime.Now - Process.GetCurrentProcess().StartTime).TotalSeconds;
    private readonly Stopwatch sinceFirstFrame = new();
    private long allocated;

    public void FirstFrameShown()
    {
        Console.WriteLine($"first frame after {(DateTime.Now - Process.GetCurrentProcess().StartTime).TotalSeconds:0.00} s, of which {start:0.00} s before the program's own code");
        allocated = GC.GetTotalAllocatedBytes();
        sinceFirstFrame.Restart();
    }

    public void Print(int frames)
    {
        using Process process = Process.GetCurrentProcess();
        Console.WriteLine($"{frames / sinceFirstFrame.Elapsed.TotalSeconds:0} frames/s");
        Console.WriteLine($"{(GC.GetTotalAllocatedBytes() - allocated) / Math.Max(1, frames)} bytes allocated a frame");
        Console.WriteLine($"{process.PeakWorkingSet64 / 1e6:0} MB memory at most, {process.WorkingSet64 / 1e6:0} MB at the end");
    }
}
