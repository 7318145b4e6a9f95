namespace Game.States;

/// <summary>A state by its name, for code that does not hold the state itself. A state that was never entered counts as closed.</summary>
public readonly record struct StateIdentifierReference(string Name)
{
    public bool IsOpen => TryToGetStateIdentifier(out StateIdentifier state) && state.IsOpen;
    /// <summary>Whether it is the topmost open state.</summary>
    public bool IsFocused => TryToGetStateIdentifier(out StateIdentifier state) && StateMachine.Instance.FocusedState == state;

    public static implicit operator StateIdentifierReference(StateIdentifier state) => new(state.Name);
    public static implicit operator StateIdentifierReference(string name) => new(name);

    public bool TryToGetStateIdentifier(out StateIdentifier state)
    {
        state = StateMachine.Instance.GetStateByName(Name);
        return state != null;
    }

    public void Exit()
    {
        if (TryToGetStateIdentifier(out StateIdentifier state)) state.Exit();
    }

    /// <summary>Tells the callback of the state's events of a type for as long as its owner lasts.</summary>
    public void Subscribe(Lifetime owner, StateEventType type, Action callback)
    {
        StateIdentifierReference state = this;
        StateMachine.SubscribeToStateEvent(state, type, callback);
        owner.AtEnd(() => StateMachine.UnsubscribeToStateEvent(state, type, callback));
    }

    public void SubscribeToStateEvent(StateEventType type, Action callback) => StateMachine.SubscribeToStateEvent(this, type, callback);
    public void UnsubscribeToStateEvent(StateEventType type, Action callback) => StateMachine.UnsubscribeToStateEvent(this, type, callback);
}
