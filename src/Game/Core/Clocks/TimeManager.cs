using EngineTime = Engine.Running.Time;

namespace Game.Core.Clocks;

/// <summary>
/// The game's clock. It stands still while the window is minimised and never leaps over a slow frame.
/// Its master source drives the engine's time scale. A window that only lost the focus plays on.
/// </summary>
public sealed class TimeManager : SingletonBehaviour<TimeManager>
{
    [Field] private bool avoidApplicationPause;
    [Field] private AuthoredEvent onGamePaused = new();
    [Field] private AuthoredEvent onGameResumed = new();

    private readonly List<TimeSource> sources = [];
    private bool appIsPaused;

    /// <summary>Seconds played since the clock's first use.</summary>
    public static float Time => Instance.MasterSource.TotalTime;
    public static float DeltaTime => Instance.MasterSource.DeltaTime;

    public TimeSource MasterSource { get; private set; }

    public void AddSource(TimeSource source) => sources.Add(source);
    public void RemoveSource(TimeSource source) => sources.Remove(source);

    internal void AnnouncePause(TimeSource source)
    {
        if (source != MasterSource) return;
        EngineTime.Scale = 0;
        onGamePaused.Invoke();
    }

    internal void AnnounceResume(TimeSource source)
    {
        if (source != MasterSource) return;
        EngineTime.Scale = source.TimeMultiplier;
        onGameResumed.Invoke();
    }

    protected override void Initialize()
    {
        base.Initialize(); // the source asks for this manager as soon as it is added
        MasterSource = SceneObject.AddComponent<TimeSource>();
    }

    protected override void Begin() => MasterSource.TakeStepsOfEngine();

    protected override void Update()
    {
        for (int i = 0; i < sources.Count; i++) sources[i].UpdateTime();
    }

    protected override void Paused(bool paused)
    {
        if (avoidApplicationPause || paused == appIsPaused) return;
        appIsPaused = paused;
        if (paused) MasterSource.Pause();
        else MasterSource.Resume();
    }
}
