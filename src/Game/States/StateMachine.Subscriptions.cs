namespace Game.States;

/// <summary>Who follows the states. A subscription goes by name, so it may come before the state was ever entered.</summary>
public sealed partial class StateMachine
{
    private static readonly PerRun<CallbackTable<(string State, StateEventType Type)>> stateEvents = new(static () => new());
    private static readonly PerRun<CallbackTable<(string From, string To)>> transitionEvents = new(static () => new());
    private static readonly PerRun<CallbackTable<string>> customExits = new(static () => new());
    private static readonly PerRun<Dictionary<StateEventType, Action<string>>> anyStateEvents = new(static () => []);

    public static void SubscribeToStateEvent(StateIdentifierReference state, StateEventType type, Action callback) => stateEvents.Value.Add((state.Name, type), callback);
    public static void UnsubscribeToStateEvent(StateIdentifierReference state, StateEventType type, Action callback) => stateEvents.Value.Remove((state.Name, type), callback);

    public static void SubscribeToStateEnter(StateIdentifierReference state, Action callback) => SubscribeToStateEvent(state, StateEventType.OnEnter, callback);
    public static void UnsubscribeToStateEnter(StateIdentifierReference state, Action callback) => UnsubscribeToStateEvent(state, StateEventType.OnEnter, callback);
    public static void SubscribeToStateExit(StateIdentifierReference state, Action callback) => SubscribeToStateEvent(state, StateEventType.OnExit, callback);
    public static void UnsubscribeToStateExit(StateIdentifierReference state, Action callback) => UnsubscribeToStateEvent(state, StateEventType.OnExit, callback);

    /// <summary>The callbacks get the state's name.</summary>
    public static void SubscribeToAnyStateEnter(Action<string> callback) => SubscribeToAnyState(StateEventType.OnEnter, callback);
    public static void UnsubscribeToAnyStateEnter(Action<string> callback) => UnsubscribeToAnyState(StateEventType.OnEnter, callback);
    public static void SubscribeToAnyStateExit(Action<string> callback) => SubscribeToAnyState(StateEventType.OnExit, callback);
    public static void UnsubscribeToAnyStateExit(Action<string> callback) => UnsubscribeToAnyState(StateEventType.OnExit, callback);

    /// <summary>Follows one state coming to the front in place of another.</summary>
    public static void SubscribeToTransition(StateIdentifierReference from, StateIdentifierReference to, Action callback) => transitionEvents.Value.Add((from.Name, to.Name), callback);
    public static void UnsubscribeToTransition(StateIdentifierReference from, StateIdentifierReference to, Action callback) => transitionEvents.Value.Remove((from.Name, to.Name), callback);

    /// <summary>Has a state closed by the callback, which ends with <see cref="StateIdentifier.Exit(bool)"/>, such as after an animation.</summary>
    public static void RegisterCustomExitBehaviour(StateIdentifierReference state, Action callback) => customExits.Value.Add(state.Name, callback);
    public static void UnregisterCustomExitBehaviour(StateIdentifierReference state, Action callback) => customExits.Value.Remove(state.Name, callback);

    private static void SubscribeToAnyState(StateEventType type, Action<string> callback) =>
        anyStateEvents.Value[type] = anyStateEvents.Value.GetValueOrDefault(type) - callback + callback;

    private static void UnsubscribeToAnyState(StateEventType type, Action<string> callback) =>
        anyStateEvents.Value[type] = anyStateEvents.Value.GetValueOrDefault(type) - callback;

    private static void DispatchStateEvent(StateIdentifier state, StateEventType type)
    {
        stateEvents.Value.Call((state.Name, type));
        Guard.CallEach(anyStateEvents.Value.GetValueOrDefault(type), state.Name);
    }

    private static void DispatchTransitionEvent(StateIdentifier entering, IEnumerable<StateIdentifier> displaced)
    {
        foreach (StateIdentifier state in displaced) transitionEvents.Value.Call((state.Name, entering.Name));
    }

    /// <summary>Callbacks by what they wait for. One that is added twice is called once.</summary>
    private sealed class CallbackTable<TKey>
    {
        private readonly Dictionary<TKey, Action> callbacks = [];

        public void Add(TKey key, Action callback) => callbacks[key] = callbacks.GetValueOrDefault(key) - callback + callback;
        public void Remove(TKey key, Action callback) => callbacks[key] = callbacks.GetValueOrDefault(key) - callback;

        /// <summary>Whether there was anyone to call.</summary>
        public bool Call(TKey key)
        {
            Action waiting = callbacks.GetValueOrDefault(key);
            Guard.CallEach(waiting);
            return waiting != null;
        }
    }
}
