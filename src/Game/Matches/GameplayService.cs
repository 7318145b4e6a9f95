using Game.Core.Bootstrap;
using Game.Matches.Arranging;
using Game.Matches.TargetPockets;
using Game.Variables;

namespace Game.Matches;

/// <summary>Where the rest of the game finds the running match. What belongs to the match is empty outside of one.</summary>
public sealed class GameplayService : BootstrapServiceBase<GameplayService>
{
    [Field] private CameraVariable gameplayCamera;
    [Field] private TargetPocketSystem targetPocket;

    /// <summary>A match object is there; its level loads next.</summary>
    public event Action OnMatchAwakeEvent;
    /// <summary>A turn is prepared and recorded.</summary>
    public event Action OnMatchTurnStartEvent;
    /// <summary>The first shot of a match was taken and paid for.</summary>
    public event Action OnFirstShotTakenEvent;
    public event Action OnMatchShotTakenEvent;
    /// <summary>The level counts as won. Raised again when its score is final.</summary>
    public event Action OnMatchWonEvent;
    public event Action OnMatchEndedEvent;

    public CameraVariable GameplayCamera => gameplayCamera;
    public TargetPocketSystem TargetPocket => targetPocket;
    public Match CurrentMatch { get; private set; }
    public RedoTurnSystem RedoTurnSystem { get; private set; }
    public RearrangeBallsSystem RearrangeBallsSystem { get; private set; }

    public override void Initialize()
    {
        Application.KeepAwake = true;
        targetPocket.Initialize();
    }

    public void OnMatchAwake(Match match)
    {
        CurrentMatch = match;
        OnMatchAwakeEvent?.Invoke();
    }

    public void OnMatchDestroyed()
    {
        RearrangeBallsSystem = null;
        CurrentMatch = null;
    }

    public void OnRedoTurnSystemAwake(RedoTurnSystem system) => RedoTurnSystem = system;
    public void OnRedoTurnSystemDestroyed() => RedoTurnSystem = null;

    /// <summary>Adds the tool that lets designers move balls by hand.</summary>
    public void InitializeRearrangeBallsSystem() => RearrangeBallsSystem = CurrentMatch.SceneObject.AddComponent<RearrangeBallsSystem>();

    public void DispatchOnMatchTurnStartEvent() => OnMatchTurnStartEvent?.Invoke();
    public void DispatchOnFirstShotTakenEvent() => OnFirstShotTakenEvent?.Invoke();
    public void DispatchOnMatchShotTakenEvent() => OnMatchShotTakenEvent?.Invoke();
    public void DispatchOnMatchWonEvent() => OnMatchWonEvent?.Invoke();
    public void DispatchOnMatchEndedEvent() => OnMatchEndedEvent?.Invoke();
}
