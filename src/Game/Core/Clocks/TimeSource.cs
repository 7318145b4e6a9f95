/*
 * Measures game time from the real seconds of Clock. While active, a source is listed with
 * TimeManager, whose Update calls UpdateTime on it. Pause and Resume count nested pauses and tell
 * the manager, which changes the engine's scale for its master source alone.
 */
namespace Game.Core.Clocks;

/// <summary>Game time that can be paused, slowed and hurried. Pauses nest.</summary>
public sealed class TimeSource : Behaviour
{
    [Field] private float maxDeltaTime = 1 / 12f;
    [Field] private float fixedDeltaTime = 0.02f;
    [Field] private AuthoredEvent onPause = new();
    [Field] private AuthoredEvent onResume = new();

    private TimeManager manager;
    private double updatedAt;
    private double pausedAt;
    private double totalTime;
    private float deltaTime;
    private float timeMultiplier = 1;
    /// <summary>
    /// Only the step from 0 announces a pause, and only the return to 0 announces the resume.
    /// </summary>
    private int pauseCounter;
    private bool isAnnouncingPause;

    public float TotalTime => (float)totalTime;
    /// <summary>Seconds of game time that the last frame added; none while paused.</summary>
    public float DeltaTime => IsPaused ? 0 : deltaTime;
    public bool IsPaused => pauseCounter > 0;
    public bool IsMaster => manager != null && manager.MasterSource == this;

    public float TimeMultiplier
    {
        get => IsPaused ? 0 : timeMultiplier;
        set
        {
            timeMultiplier = Math.Max(0, value);
            if (!IsMaster) return;
            Time.Scale = timeMultiplier;
            // The step follows the scale: at 0.5, a step of 0.02 becomes 0.01.
            Time.FixedStep = fixedDeltaTime * timeMultiplier;
        }
    }

    public void Pause()
    {
        // The counter rises only after the listeners ran, so the flag keeps a Pause called by one
        // of them from announcing again.
        if (pauseCounter == 0 && !isAnnouncingPause)
        {
            isAnnouncingPause = true;
            pausedAt = Clock.Seconds;
            manager.AnnouncePause(this);
            onPause.Invoke();
            isAnnouncingPause = false;
        }
        pauseCounter++;
    }

    public void Resume()
    {
        pauseCounter--;
        if (pauseCounter != 0) return;
        // Leaves out the pause but keeps the time before it: updated at 10, paused at 10.01 and
        // resumed at 15 gives 14.99.
        updatedAt += Clock.Seconds - pausedAt;
        manager.AnnounceResume(this);
        onResume.Invoke();
    }

    public void ResetTime()
    {
        // Both marks move, or a Resume after a reset during a pause would push updatedAt beyond
        // the present.
        updatedAt = pausedAt = Clock.Seconds;
        totalTime = 0;
        deltaTime = 0;
        timeMultiplier = 1;
    }

    internal void UpdateTime()
    {
        if (IsPaused) return;
        double now = Clock.Seconds;
        // The cap applies before the multiplier: half a second at a cap of 1/12 and a multiplier
        // of 2 adds 1/6.
        deltaTime = (float)Math.Min(maxDeltaTime, now - updatedAt) * timeMultiplier;
        totalTime += deltaTime;
        updatedAt = now;
    }

    internal void TakeStepsOfEngine()
    {
        // The manager calls this for its master source alone; other sources keep their own fields.
        fixedDeltaTime = Time.FixedStep;
        maxDeltaTime = Time.MaximumStep;
    }

    protected override void Activate()
    {
        manager = TimeManager.Instance;
        manager.AddSource(this);
    }

    protected override void Deactivate()
    {
        if (manager != null) manager.RemoveSource(this);
    }
}
