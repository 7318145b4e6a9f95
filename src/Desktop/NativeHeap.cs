using System.Runtime.InteropServices;

namespace Desktop;

/// <summary>
/// Pictures are made on many threads and dropped with every scene. Left to itself, the C library of Linux keeps their memory
/// in a heap for each thread, and the game grows by some megabytes a level.
/// </summary>
internal static partial class NativeHeap
{
    private const int OwnPagesFrom = -3, MostHeaps = -8;

    public static void KeepSmall()
    {
        if (!OperatingSystem.IsLinux() || RuntimeInformation.RuntimeIdentifier.Contains("musl")) return;
        Tune(OwnPagesFrom, 128 * 1024);
        Tune(MostHeaps, 2);
    }

    [LibraryImport("libc", EntryPoint = "mallopt")]
    private static partial void Tune(int setting, int value);
}
