using Game.Analytics.Events;
using Game.Core;
using Game.Variables;

namespace Game.Analytics.Sessions;

/// <summary>Reports sessions and matches: it writes ids and durations into the variables that the events read, and has those queued.</summary>
public sealed class VariableBasedTallyonBusinessLayer : TallyonBusinessLayer
{
    [Field] private InitImplementation initEvent;
    [Field] private ClientInitAsset clientInitEvent;
    [Field] private LevelSetImplementation levelSetEvent;
    [Field] private SessionImplementation sessionEvent;
    [Field] private MatchImplementation matchEvent;
    [Field] private UaTrackerImplementation uaTracker;
    [Field] private ConflictResolutionPopupImplementation conflictResolutionEvent;

    [Field] private StringVariable sessionId;
    [Field] private StringVariable matchId;
    [Field] private LongVariable matchDuration;
    [Field] private LongVariable sessionDuration;
    /// <summary>The id of the player's progress, which events carry as their user.</summary>
    [Field] private StringVariable globalProgress;
    [Field] private StringVariable cloudTallyonUserId;

    public override Guid? CurrentMatchId
    {
        protected set
        {
            base.CurrentMatchId = value;
            matchId.Value = value.ToString();
        }
    }

    public override void Setup(string apiKey, string hmacKey, string address)
    {
        ApplicationEvents.Paused += HandlePause;
        ApplicationEvents.Quitting += StopTallyon;
        base.Setup(apiKey, hmacKey, address);
    }

    public void ReportLevelSetEvent() => levelSetEvent.Queue();

    /// <summary>The player has chosen between two copies of the progress. What follows belongs to a new progress id and a new session.</summary>
    /// <param name="cloudUserId">The analytics user of the cloud's copy.</param>
    public void ReportSessionChangeDueToConflictResolution(string cloudUserId)
    {
        cloudTallyonUserId.Value = cloudUserId;
        string previous = globalProgress.Value, fresh = GenerateUniqueId().ToString();
        globalProgress.Value = fresh;
        conflictResolutionEvent.Queue();
        globalProgress.Value = previous;
        EndMicroSession();
        globalProgress.Value = fresh;
        StartNewSession();
    }

    protected override void OnNewSession(Guid id)
    {
        sessionId.Value = id.ToString();
        uaTracker.OnNewSession();
    }

    protected override void ReportInitEvent() => initEvent.Queue();
    protected override void ReportClientInitEvent() => clientInitEvent.Queue();

    protected override void ReportMatchEvent(long durationInSeconds)
    {
        matchDuration.Value = durationInSeconds;
        matchEvent.Queue();
    }

    protected override void ReportSessionEvent(long durationInSeconds)
    {
        sessionDuration.Value = durationInSeconds;
        sessionEvent.Queue();
    }
}
