using System.Collections;
using Game.App;
using Game.Configuration;
using Game.Configuration.Tables;
using Game.Core;
using Game.Debug;
using Game.Variables;

namespace Game.Players.Sessions;

/// <summary>
/// Counts the player's sessions: each start of the game, and each return after a long absence. Once it has run it
/// follows the window by itself.
/// </summary>
[DebuggableClass("App Session")]
public sealed class AppSessionOperation : LoadOperation, IIdleWatch
{
    private const string TimeoutSettingKey = "timeOut";

    [Field] private PlayerData playerData;
    /// <summary>When the player last came to the game, or left it.</summary>
    [Field] private DateTimeVariable lastPlayedSession;
    [Field] private DateTimeVariable firstPlayedSession;
    [Field] private SessionCountIntVariable playerSessionCount;

    private DateTime sessionStartTime;

    /// <summary>Raised when the player comes back after a long absence, when all else is done.</summary>
    public event Action OnAppBackgroundIdleTimeExpiredEvent;
    /// <summary>Raised at the first start, after a long absence, and on each new day.</summary>
    public event Action OnNewSessionStartedEvent;

    public int SessionCount => playerSessionCount.Value;
    public bool FirstSessionEver { get; private set; }
    public TimeSpan SessionTime => Clock.UtcNow - sessionStartTime;

    public void IncrementSessionCount() => playerSessionCount.Value++;
    public void ResetSessionCount() => playerSessionCount.Value = 1;

    protected override void OnAssetEnabled() => DebugMenu.RegisterDebuggableObject(this);
    protected override void OnAssetDisabled() => DebugMenu.UnregisterDebuggableObject(this);

    protected override IEnumerator LoadInternalEnumerator()
    {
        ApplicationEvents.Paused -= OnPaused;
        ApplicationEvents.Paused += OnPaused;
        ApplicationEvents.Quitting -= OnQuitting;
        ApplicationEvents.Quitting += OnQuitting;
        sessionStartTime = Clock.UtcNow;
        CheckSession(false);
        if (FirstSessionEver) ResetSessionCount();
        else IncrementSessionCount();
        yield break;
    }

    /// <summary>Goes by the device's clock: a wrong one does no harm here.</summary>
    public void CheckSession(bool restoredFromBackground)
    {
        DateTime now = Clock.UtcNow;
        FirstSessionEver = lastPlayedSession.Value == null;
        bool isNewDay = lastPlayedSession.Value?.Date != now.Date;
        bool hasExpired = restoredFromBackground && WasAwayTooLong(now);
        if (!restoredFromBackground) lastPlayedSession.Value = now;
        if (hasExpired) IncrementSessionCount();
        if (isNewDay || hasExpired)
        {
            sessionStartTime = now;
            Guard.CallEach(OnNewSessionStartedEvent);
        }
        firstPlayedSession.Value ??= now;
        playerData.Save();
        if (hasExpired) Guard.CallEach(OnAppBackgroundIdleTimeExpiredEvent);
    }

    [DebuggableAction("Print Session Count")]
    public void PrintSessionCount() => Log.Info($"{SessionCount} sessions");

    [DebuggableAction("Force Retain +1 Day")]
    public void IncreaseRetainOneDay()
    {
        firstPlayedSession.Value = (firstPlayedSession.Value ?? Clock.UtcNow).AddDays(-1);
        DebugMenu.Log($"{firstPlayedSession.DaysFrom(Clock.UtcNow)}");
    }

    private void OnPaused(bool paused) => CheckSession(!paused);
    private void OnQuitting() => CheckSession(false);

    private bool WasAwayTooLong(DateTime now) =>
        lastPlayedSession.Value is { } left
        && ConfigurationService.Get<IdleAppRestartSettings>() is { } settings
        && settings.TryGetValue(TimeoutSettingKey, out IdleAppRestartSetting limit)
        && (now - left).Duration().TotalSeconds > limit.BackgroundTimeout;
}
