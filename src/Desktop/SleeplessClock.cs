using System.Diagnostics;
using System.Runtime.InteropServices;

namespace Desktop;

/// <summary>A clock that never jumps and runs on while the machine is suspended. The platform's stopwatch does so on Windows only.</summary>
internal static partial class SleeplessClock
{
    private const int BootTimeOnLinux = 7, MonotonicOnMac = 6;

    public static double Seconds
    {
        get
        {
            if (OperatingSystem.IsWindows()) return Stopwatch.GetTimestamp() / (double)Stopwatch.Frequency;
            ReadClock(OperatingSystem.IsMacOS() ? MonotonicOnMac : BootTimeOnLinux, out TimeSpec time);
            return time.Seconds + time.Nanoseconds / 1e9;
        }
    }

    [LibraryImport("libc", EntryPoint = "clock_gettime")]
    private static partial void ReadClock(int clock, out TimeSpec time);

    private readonly record struct TimeSpec(nint Seconds, nint Nanoseconds);
}
