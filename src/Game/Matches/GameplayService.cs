using Game.App;
using Game.Variables;

namespace Game.Matches;

/// <summary>Where the rest of the game finds the running match. What belongs to the match is empty outside of one.</summary>
public sealed class GameplayService : BootstrapServiceBase<GameplayService>
{
    [Field] private CameraVariable gameplayCamera;

    /// <summary>A match object is there; its level loads next.</summary>
    public event Action OnMatchAwakeEvent;
    /// <summary>A turn is prepared and recorded.</summary>
    public event Action OnMatchTurnStartEvent;
    /// <summary>The first shot of a match was taken and paid for.</summary>
    public event Action OnFirstShotTakenEvent;
    public event Action OnMatchShotTakenEvent;
    public event Action OnMatchEndedEvent;

    public CameraVariable GameplayCamera => gameplayCamera;
    public Match CurrentMatch { get; private set; }
    public ICue CurrentCue { get; private set; }

    public override void Initialize() => Application.KeepAwake = true;

    public void OnMatchAwake(Match match)
    {
        CurrentMatch = match;
        OnMatchAwakeEvent?.Invoke();
    }

    public void OnMatchDestroyed() => CurrentMatch = null;

    public void RegisterCue(ICue cue) => CurrentCue = cue;
    public void UnregisterCue() => CurrentCue = null;

    public void DispatchOnMatchTurnStartEvent() => OnMatchTurnStartEvent?.Invoke();
    public void DispatchOnFirstShotTakenEvent() => OnFirstShotTakenEvent?.Invoke();
    public void DispatchOnMatchShotTakenEvent() => OnMatchShotTakenEvent?.Invoke();
    public void DispatchOnMatchEndedEvent() => OnMatchEndedEvent?.Invoke();
}
