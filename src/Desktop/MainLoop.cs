/*
 * Drives the game from its first frame to its end, on the thread that calls Play. Each round
 * handles events, tells the Run about focus and minimising, and plays one frame: drawn, shown,
 * measured, then paced. While the system holds the window, frames come through host.WhileHeld
 * instead. Signals and --quit-after only ask the host to close, so that the loop ends in order and
 * the Run is closed.
 */
using System.Reflection;
using System.Runtime.ExceptionServices;
using System.Runtime.InteropServices;
using Engine.Drawing;
using Engine.Running;
using Game.App;
using Services.NetworkTime;

namespace Desktop;

/// <summary>Runs the game frame by frame until someone closes it.</summary>
internal sealed class MainLoop(DesktopHost host, Options options)
{
    /// <summary>The game has most to do in the frames before this one.</summary>
    private const int CalmFrame = 6;

    private readonly FramePace pace = new();
    private readonly DamageNotice damageNotice = new();
    private readonly Measurement measurement = options.Measure ? new() : null;
    private int frames;
    private double firstFrameAt;
    private bool isScreenshotSaved = options.Screenshot == null;

    public static Assembly[] GameAssemblies => [typeof(SceneLoader).Assembly, typeof(LocalTimeServer).Assembly];

    public void Play()
    {
        ExceptionHandling.SetUnhandledExceptionHandler(EndsOnlyItsThread);
        using PosixSignalRegistration terminate = PosixSignalRegistration.Create(PosixSignal.SIGTERM, Quit);
        using PosixSignalRegistration interrupt = PosixSignalRegistration.Create(PosixSignal.SIGINT, Quit);
        using PosixSignalRegistration hangUp = PosixSignalRegistration.Create(PosixSignal.SIGHUP, Quit);
        using PosixSignalRegistration quit = PosixSignalRegistration.Create(PosixSignal.SIGQUIT, Quit);
        using SessionEnd sessionEnd = new(host.Close);
        Run run = new(host, GameAssemblies);
        run.Start("Loading", meanwhile: host.OpenWindow);
        try
        {
            host.WhileHeld = () =>
            {
                // The loop below can't test this while it is held up in HandleEvents.
                if (!run.IsQuitting) PlayFrame(run);
            };
            while (!host.IsClosing && !run.IsQuitting)
            {
                damageNotice.Check();
                host.HandleEvents();
                run.SetFocused(host.IsFocused);
                run.SetPaused(host.IsMinimised);
                // Nothing is drawn or counted while minimised, but events are still handled, or
                // the window could not come back.
                if (host.IsMinimised) continue;
                PlayFrame(run);
            }
            measurement?.Print(frames);
        }
        catch (Exception fault) when (fault is not StartException)
        {
            Log.Exception(fault); // for the crash report
            throw;
        }
        finally
        {
            // Runs before the using declarations above are disposed, so SessionEnd lets Windows go
            // on only after this.
            run.Close(); // writes the last progress, whatever happened
        }
    }

    private void PlayFrame(Run run)
    {
        run.Frame(host.BeginFrame());
        FinishFrame();
    }

    private void FinishFrame()
    {
        double now = host.Seconds;
        // firstFrameAt is set at the end of frame 0, so that frame is never saved. With --after 2
        // and a first frame at 5 s, the first frame at 7 s or later is.
        if (!isScreenshotSaved && frames > 0 && now - firstFrameAt >= options.ScreenshotAfter)
        {
            host.SaveScreenshot(options.Screenshot);
            isScreenshotSaved = true;
        }
        host.ShowFrame();
        measurement?.FrameShown();
        if (frames == 0)
        {
            firstFrameAt = now;
            WarmUp.Finish();
        }
        // The count starts at 0, so this is the seventh frame.
        if (frames == CalmFrame) host.FinishOpening();
        frames++;
        if (now - firstFrameAt >= options.QuitAfter) host.Close();
        if (!options.Measure) pace.Wait(Math.Min(host.RefreshRate, host.FrameRate));
    }

    /// <summary>Work on another thread that fails ends alone; the game goes on.</summary>
    private static bool EndsOnlyItsThread(Exception fault)
    {
        // True tells the runtime that the fault is dealt with. On the main thread the answer is
        // false, and the fault stays unhandled.
        Log.Exception(fault);
        return !MainThread.IsCurrent;
    }

    private void Quit(PosixSignalContext signal)
    {
        // Otherwise the signal's default action would end the process before Play reaches
        // run.Close.
        signal.Cancel = true;
        host.Close();
    }
}
