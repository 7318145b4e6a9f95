using System.Runtime.InteropServices;

namespace Desktop;

/// <summary>Runs the game frame by frame until someone closes it.</summary>
internal sealed class MainLoop(DesktopHost host, Options options)
{
    private readonly FramePace pace = new();
    private readonly Measurement measurement = options.Measure ? new() : null;
    private int frames;
    private double firstFrameAt, lastFrameAt;
    private bool isScreenshotSaved = options.Screenshot == null;

    public void Play()
    {
        using PosixSignalRegistration terminate = PosixSignalRegistration.Create(PosixSignal.SIGTERM, Quit);
        using PosixSignalRegistration interrupt = PosixSignalRegistration.Create(PosixSignal.SIGINT, Quit);
        TestPicture picture = new();
        while (!host.IsClosing)
        {
            host.HandleEvents();
            if (host.IsMinimised) continue;
            picture.Draw(host.BeginFrame());
            FinishFrame();
        }
        measurement?.Print(frames);
    }

    private void FinishFrame()
    {
        double now = host.Seconds;
        if (!isScreenshotSaved && frames > 0 && now - firstFrameAt >= options.ScreenshotAfter)
        {
            host.SaveScreenshot(options.Screenshot);
            isScreenshotSaved = true;
        }
        host.ShowFrame();
        if (frames++ == 0)
        {
            firstFrameAt = now;
            measurement?.FirstFrameShown();
            host.StartSound();
        }
        else
        {
            host.PassSilence(now - lastFrameAt);
        }
        lastFrameAt = now;
        if (now - firstFrameAt >= options.QuitAfter) host.RequestQuit();
        if (!options.Measure) pace.Wait(host.RefreshRate);
    }

    private static void Quit(PosixSignalContext signal)
    {
        signal.Cancel = true;
        DesktopHost.RequestQuitFromOutside();
    }
}
