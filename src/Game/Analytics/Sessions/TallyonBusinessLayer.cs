using Game.Analytics.Client;

namespace Game.Analytics.Sessions;

/// <summary>
/// Times sessions and matches, and decides when they are reported. A session outlasts short trips to the background; each
/// of its stretches in the foreground, a micro-session, is reported by itself, and so is each stretch of a match.
/// </summary>
public abstract class TallyonBusinessLayer : DataAsset
{
    [Field] private long timeInMillisecondsToWaitInBackgroudWithoutTerminatingSession = 120_000;

    private readonly SessionTimer sessionTimer = new(), backgroundTimer = new(), matchTimer = new();

    public bool IsSetup { get; private set; }
    /// <summary>None between matches.</summary>
    public virtual Guid? CurrentMatchId { get; protected set; }

    private static TallyonLogger Logger => TallyonLogger.Instance;

    public static Guid GenerateUniqueId() => Guid.NewGuid();

    /// <summary>Starts the client and the first session.</summary>
    /// <inheritdoc cref="Tallyon.Init" path="/param"/>
    public virtual void Setup(string apiKey, string hmacKey, string address)
    {
        Tallyon.Instance.Init(apiKey, hmacKey, address);
        IsSetup = true;
        HandlePause(false);
    }

    public void HandlePause(bool paused)
    {
        if (!IsSetup)
        {
            Logger.Warning("Business Layer: cannot process a pause change before it has been set up. The session may not be reported correctly.");
        }
        else if (paused)
        {
            Logger.Info("Business Layer: going away into background");
            if (!backgroundTimer.IsRunning) EndMicroSession();
            StopTallyon();
        }
        else
        {
            Logger.Info("Business Layer: coming into foreground");
            Tallyon.Instance.Start();
            OnApplicationIntoForeground();
        }
    }

    public void StopTallyon() => Tallyon.Instance.Stop();

    public bool IsMatchRunning() => matchTimer.IsRunning;

    public void OnMatchStart()
    {
        if (!IsSetup) return;
        if (IsMatchRunning())
        {
            Logger.Warning("Business Layer: OnMatchStart called when a match was already underway. Ignoring second call.");
            return;
        }
        Logger.Info("Business Layer: OnMatchStart called.");
        matchTimer.Start();
        CurrentMatchId = GenerateUniqueId();
    }

    public void OnMatchEnd()
    {
        if (!IsSetup) return;
        if (!IsMatchRunning())
        {
            Logger.Error("Business Layer: OnMatchEnd was called without a matching OnMatchStart call. No event will be reported.");
            return;
        }
        Logger.Info("Business Layer: OnMatchEnd called.");
        ReportMatchEvent(matchTimer.Reset() / 1000);
        CurrentMatchId = null;
    }

    /// <summary>Ends a match without a report, so that its id and its time don't pass to the next one.</summary>
    public void ForgetMatch()
    {
        matchTimer.Reset();
        CurrentMatchId = null;
    }

    public void BeforeUserIdChange()
    {
        if (!IsSetup) return;
        if (IsMatchRunning()) Logger.Warning("Business Layer: Switching user while a match is running. A match will start in the new user.");
        EndMicroSession();
    }

    public void AfterUserIdChange()
    {
        if (IsSetup) StartNewSession();
    }

    /// <summary>Ends the session and begins another; false if none is in the foreground.</summary>
    public bool RestartSession()
    {
        if (!sessionTimer.IsRunning) return false;
        EndMicroSession();
        StartNewSession();
        return true;
    }

    protected abstract void OnNewSession(Guid id);
    protected abstract void ReportInitEvent();
    protected abstract void ReportClientInitEvent();
    protected abstract void ReportMatchEvent(long durationInSeconds);
    protected abstract void ReportSessionEvent(long durationInSeconds);

    protected void StartNewSession()
    {
        backgroundTimer.Reset();
        OnNewSession(GenerateUniqueId());
        ReportInitEvent();
        ReportClientInitEvent();
        StartNewMicroSession();
    }

    protected void EndMicroSession()
    {
        backgroundTimer.Start();
        if (IsMatchRunning()) ReportMatchEvent(matchTimer.Reset() / 1000);
        ReportSessionEvent(sessionTimer.Reset() / 1000);
    }

    private void StartNewMicroSession()
    {
        sessionTimer.Start();
        if (CurrentMatchId != null) matchTimer.Start();
    }

    private void OnApplicationIntoForeground()
    {
        if (sessionTimer.IsRunning) return;
        if (backgroundTimer.IsRunning && backgroundTimer.Reset() <= timeInMillisecondsToWaitInBackgroudWithoutTerminatingSession) StartNewMicroSession();
        else StartNewSession();
    }

    /// <summary>A stopwatch that also counts while the game sleeps.</summary>
    private sealed class SessionTimer
    {
        private double? startedAt;

        public bool IsRunning => startedAt != null;

        public void Start() => startedAt ??= Clock.Seconds;

        /// <summary>Stops, and gives the milliseconds that it ran.</summary>
        public long Reset()
        {
            double seconds = Clock.Seconds - startedAt ?? 0;
            startedAt = null;
            return (long)Math.Round(seconds * 1000);
        }
    }
}
