namespace Game.Tests;

/// <summary>
/// A test plays minutes in a second, so a worker that a busy machine keeps waiting would seem to the game to take ages.
/// With a wait for them before every frame, their answers come within a frame on any machine.
/// </summary>
internal static class Workers
{
    private static readonly TimeSpan patience = TimeSpan.FromSeconds(2);

    /// <summary>Those that wait for something themselves, and are not waited for again.</summary>
    private static int blocked;

    private static int Busy
    {
        get
        {
            ThreadPool.GetMaxThreads(out int all, out _);
            ThreadPool.GetAvailableThreads(out int idle, out _);
            return all - idle - (Thread.CurrentThread.IsThreadPoolThread ? 1 : 0);
        }
    }

    public static void AwaitAll() => blocked = SpinWait.SpinUntil(static () => Busy <= blocked, patience) ? Math.Min(blocked, Busy) : Busy;
}
