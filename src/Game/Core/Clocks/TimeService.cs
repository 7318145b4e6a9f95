using System.Collections;
using Game.Core.Bootstrap;
using Game.Core.Network;
using Game.Debug;

namespace Game.Core.Clocks;

/// <summary>Whose time it is.</summary>
[Flags]
public enum ServerInformation
{
    /// <summary>The device's, which the player can set.</summary>
    Local = 1,
    /// <summary>A time server's.</summary>
    Online = 2,
}

public readonly record struct DateTimeInfo(DateTime UtcNow, ServerInformation DateType);

/// <summary>The time for everything that a player must not hurry by setting the device's clock.</summary>
[DebuggableClass("Time Service")]
public sealed class TimeService : BootstrapServiceBase<TimeService>
{
    /// <summary>The longest wait for any single answer from the network.</summary>
    public static readonly TimeSpan Timeout = TimeSpan.FromSeconds(10);

    private static readonly WaitRealSeconds untilNextTry = new(5);

    private TimeSpan discrepancyFromLocalTime;
    private bool isDiscrepancyForced;
    private DateTime deviceTimeAtAnswer;
    private double answeredAt;

    /// <summary>Raised when the time becomes reliable, or no longer is.</summary>
    public event Action OnTimeInformationTypeChangedEvent;

    public ServerInformation CurrentTimeType { get; private set; } = ServerInformation.Local;
    internal bool IsAsking { get; private set; }
    public bool IsReliable => CurrentTimeType == ServerInformation.Online;

    /// <summary>Whether a server has told the same day as the device's clock, more or less.</summary>
    public bool IsDeviceRight => IsReliable && (Clock.UtcNow - GetCurrentTime().UtcNow).Duration() < TimeSpan.FromDays(1);

    /// <summary>Once a server has answered, the time runs on from there, deaf to changes of the device's clock.</summary>
    private DateTime DeviceTime => IsReliable ? deviceTimeAtAnswer.AddSeconds(Clock.Seconds - answeredAt) : Clock.UtcNow;

    public override void Initialize()
    {
        DebugMenu.RegisterDebuggableObject(this);
        ApplicationEvents.Paused += OnPaused;
        CoroutineSurrogate.StartCoroutine(AskUntilAnswered());
    }

    public DateTimeInfo GetCurrentTime() => new(DeviceTime - discrepancyFromLocalTime, CurrentTimeType);

    /// <summary>Asks for the time, unless an answer is still awaited. The game goes on meanwhile.</summary>
    [DebuggableAction("Update Time From Server")]
    public void UpdateTimeFromServer()
    {
        if (!IsAsking) CoroutineSurrogate.StartCoroutine(AskForTime());
    }

    /// <summary>Sets how far the device's clock is ahead. A forced value stands until it is cleared.</summary>
    public void SetTimeDiscrepancy(TimeSpan timeDiscrepancy, bool forced)
    {
        if (isDiscrepancyForced) return;
        discrepancyFromLocalTime = timeDiscrepancy;
        isDiscrepancyForced = forced;
    }

    /// <summary>Lets the next answer set the time again.</summary>
    [DebuggableAction("Clear Manual Time Discrepancy")]
    public void ClearManualTimeDiscrepancy() => isDiscrepancyForced = false;

    public void SetCurrentTimeType(ServerInformation type)
    {
        if (type == CurrentTimeType) return;
        CurrentTimeType = type;
        DispatchOnTimeTypeChangedEvent();
    }

    public void DispatchOnTimeTypeChangedEvent() => Guard.CallEach(OnTimeInformationTypeChangedEvent);

    private void OnPaused(bool paused)
    {
        if (!paused) UpdateTimeFromServer();
    }

    /// <summary>The network may come back at any time, and the window stay open for days.</summary>
    private IEnumerator AskUntilAnswered()
    {
        while (true)
        {
            if (!IsReliable) UpdateTimeFromServer();
            yield return untilNextTry;
        }
    }

    private IEnumerator AskForTime()
    {
        IsAsking = true;
        Task<Answer?> answer = Ask();
        yield return answer;
        IsAsking = false;
        TakeAnswer(answer.IsCompletedSuccessfully ? answer.Result : null);
    }

    /// <summary>Notes the device's clocks when the answer comes: a window that is minimised may look at it days later.</summary>
    private static async Task<Answer?> Ask() =>
        await NTPTime.GetDateTime(Timeout).ConfigureAwait(false) is { } networkTime ? new(networkTime, Clock.UtcNow, Clock.Seconds) : null;

    private void TakeAnswer(Answer? answer)
    {
        if (answer is { } given) (deviceTimeAtAnswer, answeredAt) = (given.DeviceTime, given.Seconds);
        SetTimeDiscrepancy(answer?.DeviceTime - answer?.NetworkTime ?? TimeSpan.Zero, false);
        SetCurrentTimeType(answer != null ? ServerInformation.Online : ServerInformation.Local);
    }

    private readonly record struct Answer(DateTime NetworkTime, DateTime DeviceTime, double Seconds);
}
