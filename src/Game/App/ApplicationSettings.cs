using Engine.Input;
using Game.Core.Bootstrap;
using Game.Core.Logging;

namespace Game.App;

/// <summary>Settles how the program as a whole behaves.</summary>
public sealed class ApplicationSettings : PreloadedAsset
{
#if DEBUG
    private static readonly bool isDebugBuild = true;
#else
    private static readonly bool isDebugBuild = false;
#endif

    [Field] private int targetFrameRate = 60;
    [Field] private bool multiTouchEnabled;
    [Field] private bool isUndoFTUEActive;
    /// <summary>Keeps all but errors out of a release's log.</summary>
    [Field] private bool stripDebugLogs = true;
    /// <summary>Logs what goes wrong on other threads and in tasks that nobody waits for.</summary>
    [Field] private bool activateNonMainExceptions = true;

    /// <summary>Whether the tutorial teaches to undo a turn.</summary>
    public bool IsUndoFTUEActive => isUndoFTUEActive;

    public override void Initialize()
    {
        Application.FrameRate = targetFrameRate;
        Input.IsMultiTouch = multiTouchEnabled;
        if (stripDebugLogs && !isDebugBuild && !Application.HasDebugTools) Log.Least = LogLevel.Error;
        if (!activateNonMainExceptions) return;
        AppDomain.CurrentDomain.UnhandledException += OnUnhandledException;
        TaskScheduler.UnobservedTaskException += OnUnobservedTaskException;
    }

    protected override void OnAssetDisabled()
    {
        AppDomain.CurrentDomain.UnhandledException -= OnUnhandledException;
        TaskScheduler.UnobservedTaskException -= OnUnobservedTaskException;
    }

    private static void OnUnhandledException(object sender, UnhandledExceptionEventArgs fault)
    {
        if (fault.ExceptionObject is Exception exception) Write(sender, exception);
        else Log.LogRelease($"Unhandled Error in sender {sender}", isFault: true);
    }

    private static void OnUnobservedTaskException(object sender, UnobservedTaskExceptionEventArgs fault)
    {
        foreach (Exception exception in fault.Exception.Flatten().InnerExceptions) Write(sender, exception);
    }

    private static void Write(object sender, Exception exception) =>
        Log.LogRelease($"UnhandledError in sender {sender} \nError: {exception.Message} \nStackTrace:\n {exception.StackTrace}", isFault: true);
}
