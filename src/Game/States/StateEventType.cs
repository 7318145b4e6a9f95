namespace Game.States;

/// <summary>What happens to a state.</summary>
public enum StateEventType
{
    OnEnter,
    OnExit,
    OnEnterForeground,
    OnEnterBackground,
    OnUserPressEscape,
}
