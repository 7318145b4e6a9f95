using System.Runtime.Versioning;
using Microsoft.Win32;

namespace Desktop;

/// <summary>
/// Whoever logs off or shuts down Windows ends every program that has a window, without a signal, as soon as it has answered
/// the news. So the answer waits until the last progress is written.
/// </summary>
internal sealed class SessionEnd : IDisposable
{
    private readonly ManualResetEventSlim isWritten = new();
    private readonly Action close;

    /// <param name="close">Asks to end the game; its end is told by <see cref="Dispose"/>.</param>
    public SessionEnd(Action close)
    {
        this.close = close;
        if (OperatingSystem.IsWindows()) Task.Run(Listen);
    }

    public void Dispose() => isWritten.Set();

    [SupportedOSPlatform("windows")]
    private void Listen() => SystemEvents.SessionEnded += (_, _) =>
    {
        close();
        isWritten.Wait();
    };
}
