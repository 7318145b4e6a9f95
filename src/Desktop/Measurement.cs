/*
 * Collects frame times, allocations and memory, and prints them to the console. FrameShown has to
 * be called after each shown frame and goes through three stages: the first frame, loading until
 * the menu or the gameplay is open and not dark, and playing. Print sums up at the end.
 */
using System.Diagnostics;
using Engine.Drawing;
using Engine.Objects;
using Game.App.Loading;
using Game.States;

namespace Desktop;

/// <summary>Times the start and the frames after it, for benchmarks. Frames behind a dark screen don't count: nobody sees them.</summary>
internal sealed class Measurement
{
    private const double FrameBudget = 16;

    /// <summary>Asking the system for it takes longer than a frame, so another thread does.</summary>
    private readonly Task<DateTime> processStart = Task.Run(static () => Process.GetCurrentProcess().StartTime.ToUniversalTime());
    private readonly Stopwatch sinceFirstFrame = new(), sinceLastFrame = new();
    /// <summary>
    /// Starts with 1000 zeros, so that each frame can drop one entry and add one. A shorter run
    /// still reports 1000 frames, the missing ones with 0 bytes.
    /// </summary>
    private readonly Queue<long> allocations = new(new long[1000]);
    private double longestLoading, longestPlaying;
    private bool isPlayable;
    private long allocated;

    /// <summary>
    /// Waits for the task if the start time is not known yet.
    /// </summary>
    private double SinceProcessStart => (DateTime.UtcNow - processStart.Result).TotalSeconds;

    private static bool IsDark => Pictures.IsScreenCovered && Loaded.First<FadeCanvas>() != null;

    public void FrameShown()
    {
        // Zero for the first frame, as the stopwatch has not run yet.
        double frame = sinceLastFrame.Elapsed.TotalMilliseconds;
        allocations.Dequeue();
        allocations.Enqueue(GC.GetAllocatedBytesForCurrentThread() - allocated);
        if (!sinceFirstFrame.IsRunning)
        {
            Console.WriteLine($"first frame after {SinceProcessStart:0.00} s");
            sinceFirstFrame.Start();
        }
        else if (!isPlayable)
        {
            longestLoading = Math.Max(longestLoading, frame);
            // Once true it stays so; a later dark screen is left out by the next branch.
            isPlayable = !IsDark && (StateIdentifiers.MainMenuState.IsOpen || StateIdentifiers.GameplayState.IsOpen);
            if (isPlayable) Console.WriteLine($"it can be played after {SinceProcessStart:0.00} s, the longest frame on the way took {longestLoading:0} ms");
        }
        else if (!IsDark)
        {
            longestPlaying = Math.Max(longestPlaying, frame);
            if (frame > FrameBudget)
                Console.WriteLine($"a frame of {frame:0} ms at {sinceFirstFrame.Elapsed.TotalSeconds:0.00} s, in {StateMachine.Instance.FocusedState?.Name}");
        }
        // Read last, so that what printing allocates above is not charged to the next frame.
        allocated = GC.GetAllocatedBytesForCurrentThread();
        sinceLastFrame.Restart();
    }

    public void Print(int frames)
    {
        using Process process = Process.GetCurrentProcess();
        // 600 frames in the 10 s since the first one print as 60 frames/s.
        Console.WriteLine($"{frames / sinceFirstFrame.Elapsed.TotalSeconds:0} frames/s, the longest that was seen took {longestPlaying:0.0} ms");
        Console.WriteLine($"{allocations.Count(static bytes => bytes > 0)} of the last {allocations.Count} frames allocated, {allocations.Sum()} bytes in all");
        Console.WriteLine($"{process.PeakWorkingSet64 / 1e6:0} MB memory at most, {process.WorkingSet64 / 1e6:0} MB at the end");
    }
}
