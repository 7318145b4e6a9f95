using System.Reflection;
using Engine.Content;
using Engine.Hosting;
using Engine.Objects;
using Engine.Routines;
using Engine.Scenes;
using SkiaSharp;

namespace Engine.Running;

/// <summary>
/// One run of the game, from its first asset to its last write. The host calls <see cref="Start"/>, then
/// <see cref="Frame"/> for every picture, then <see cref="Close"/>. Only one run exists at a time.
/// </summary>
public sealed class Run
{
    private readonly MainThreadContext mainThread = new();
    private readonly double startedAt;
    private bool isPaused, isFocused = true, isClosed;

    /// <param name="host">The world around the run.</param>
    /// <param name="assemblies">Whose types content may name, besides the engine's.</param>
    public Run(Host host, params Assembly[] assemblies)
    {
        Number++;
        Host = host;
        Assemblies = [typeof(Run).Assembly, .. assemblies];
        startedAt = host.Seconds;
    }

    /// <summary>Counts the runs of this process.</summary>
    internal static int Number { get; private set; }
    internal static Host Host { get; private set; }
    internal static IReadOnlyList<Assembly> Assemblies { get; private set; } = [typeof(Run).Assembly];

    /// <summary>Whether the game asked to end. The host then calls <see cref="Close"/>.</summary>
    public bool IsQuitting => Application.IsQuitAsked;

    /// <summary>Loads all assets and the first scene.</summary>
    /// <param name="firstScene">Its name.</param>
    /// <param name="meanwhile">What the host does on this thread while another reads the assets, such as opening its window.</param>
    public void Start(string firstScene, Action meanwhile = null)
    {
        MainThread.Enter(mainThread);
        Application.IsPlaying = true;
        Task<StartHooks> reading = Task.Factory.StartNew(ReadContent, TaskCreationOptions.LongRunning);
        meanwhile?.Invoke();
        StartHooks hooks = reading.GetAwaiter().GetResult();
        Library.EnableAll();
        hooks.Call<BeforeFirstSceneAttribute>();
        SceneManager.Load(firstScene);
        SceneManager.Apply();
        hooks.Call<AfterFirstSceneAttribute>();
    }

    /// <summary>Moves the game on and draws it. Without a canvas (a minimised window) only the game goes on.</summary>
    public void Frame(SKCanvas canvas)
    {
        using Lock.Scope whole = MainThread.FrameLock.EnterScope();
        Time.Advance(Host.Seconds - startedAt);
        SceneManager.Apply();
        ContentLoader.Finish();
        FramePhases.Input.Call();
        Schedule.Begin();
        Schedule.Update();
        mainThread.Continue();
        RoutineSchedule.Continue(atEndOfFrame: false);
        FramePhases.Animation.Call();
        Schedule.LateUpdate();
        FramePhases.Layout.Call();
        RoutineSchedule.Continue(atEndOfFrame: true);
        FramePhases.Layout.Call();
        if (canvas != null) FramePhases.Draw(canvas);
        Destruction.Run();
    }

    /// <summary>Tells the game whether its window has the keyboard.</summary>
    public void SetFocused(bool focused)
    {
        if (isFocused == focused) return;
        isFocused = focused;
        Application.RaiseFocused(focused);
    }

    /// <summary>Tells the game that its window was minimised or restored.</summary>
    public void SetPaused(bool paused)
    {
        if (isPaused == paused) return;
        isPaused = paused;
        lock (MainThread.FrameLock) Application.RaisePaused(paused);
    }

    /// <summary>Ends the run in order: pause, quit, teardown, last write.</summary>
    public void Close()
    {
        if (isClosed) return;
        isClosed = true;
        using Lock.Scope whole = MainThread.FrameLock.EnterScope();
        SetPaused(true);
        Application.RaiseQuitting();
        SceneManager.CloseAll();
        foreach (DataAsset asset in Loaded.All<DataAsset>()) EngineObject.DestroyNow(asset);
        Application.RaiseClosed();
        Application.IsPlaying = false;
        MainThread.Leave();
    }

    private static StartHooks ReadContent()
    {
        Library.ReadAll();
        return new(Assemblies);
    }

    internal static void WriteToHost(LogEntry entry) => Host?.WriteLog(entry);
}
