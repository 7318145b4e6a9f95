using System.Collections;
using Game.Core.Clocks;

namespace Game.Core;

public interface TimeOutListener
{
    void OnTimeOut(string timeoutId);
}

/// <summary>A limit in game time: what the player spends away from the game does not count.</summary>
public sealed class TimeOut(string id)
{
    private static readonly WaitEndOfFrame endOfFrame = new();

    private float timeoutSeconds = 30;
    private Behaviour component;
    private TimeOutListener listener;
    private Routine running;

    /// <summary>Whose life bounds the time-out. Set it before starting.</summary>
    public void SetComponent(Behaviour owner) => component = owner;
    public void SetTimeOutListener(TimeOutListener newListener) => listener = newListener;
    public void SetTimeOutSeconds(float seconds) => timeoutSeconds = seconds;

    /// <summary>Starts the time afresh.</summary>
    public void StartTimeOut()
    {
        StopTimeOut();
        running = component.StartRoutine(WaitForTimeOut(timeoutSeconds));
    }

    public void StopTimeOut() => running?.Stop();

    private IEnumerator WaitForTimeOut(float seconds)
    {
        float start = TimeManager.Instance.MasterSource.TotalTime;
        while (TimeManager.Instance.MasterSource.TotalTime - start < seconds) yield return endOfFrame;
        listener?.OnTimeOut(id);
    }
}
