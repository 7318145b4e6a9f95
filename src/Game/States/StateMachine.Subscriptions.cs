/*
 * Keeps the callbacks of the state machine in static tables that belong to a run, and calls them.
 * The public methods only change these tables; entering, leaving and restacking states call
 * DispatchStateEvent and DispatchTransitionEvent. Custom exits are different: StateMachine.Exit
 * calls their table itself and stops if anyone answered. Callbacks are matched by delegate
 * equality, so unsubscribing needs the same method on the same target, not a second lambda that
 * reads alike.
 */
namespace Game.States;

/// <summary>Who follows the states. A subscription goes by name, so it may come before the state was ever entered.</summary>
public sealed partial class StateMachine
{
    /// <summary>
    /// One table for each event type, found by the number of the enum value. That works because
    /// StateEventType counts up from 0 without gaps, from OnEnter at 0 to OnUserPressEscape at 4.
    /// </summary>
    private static readonly PerRun<CallbackTable[]> stateEvents =
        new(static () => [.. Enum.GetValues<StateEventType>().Select(static _ => new CallbackTable())]);
    private static readonly PerRun<Action<string>[]> anyStateEvents = new(static () => new Action<string>[Enum.GetValues<StateEventType>().Length]);
    private static readonly PerRun<CallbackTable> transitionEvents = new(static () => new());
    /// <summary>
    /// While a state has an entry here, a plain exit only runs the callback and leaves the state
    /// open; Exit with customExit true passes by this table and closes it.
    /// </summary>
    private static readonly PerRun<CallbackTable> customExits = new(static () => new());

    public static void SubscribeToStateEvent(StateIdentifierReference state, StateEventType type, Action callback) =>
        stateEvents.Value[(int)type].Add(state.Name, callback);
    public static void UnsubscribeToStateEvent(StateIdentifierReference state, StateEventType type, Action callback) =>
        stateEvents.Value[(int)type].Remove(state.Name, callback);

    public static void SubscribeToStateEnter(StateIdentifierReference state, Action callback) => SubscribeToStateEvent(state, StateEventType.OnEnter, callback);
    public static void UnsubscribeToStateEnter(StateIdentifierReference state, Action callback) =>
        UnsubscribeToStateEvent(state, StateEventType.OnEnter, callback);
    public static void SubscribeToStateExit(StateIdentifierReference state, Action callback) => SubscribeToStateEvent(state, StateEventType.OnExit, callback);
    public static void UnsubscribeToStateExit(StateIdentifierReference state, Action callback) =>
        UnsubscribeToStateEvent(state, StateEventType.OnExit, callback);

    /// <summary>The callbacks get the state's name.</summary>
    public static void SubscribeToAnyStateEnter(Action<string> callback) => SubscribeToAnyState(StateEventType.OnEnter, callback);
    public static void UnsubscribeToAnyStateEnter(Action<string> callback) => UnsubscribeToAnyState(StateEventType.OnEnter, callback);
    public static void SubscribeToAnyStateExit(Action<string> callback) => SubscribeToAnyState(StateEventType.OnExit, callback);
    public static void UnsubscribeToAnyStateExit(Action<string> callback) => UnsubscribeToAnyState(StateEventType.OnExit, callback);

    /// <summary>Follows one state coming to the front in place of another.</summary>
    public static void SubscribeToTransition(StateIdentifierReference from, StateIdentifierReference to, Action callback) =>
        transitionEvents.Value.Add(KeyOf(from, to), callback);
    public static void UnsubscribeToTransition(StateIdentifierReference from, StateIdentifierReference to, Action callback) =>
        transitionEvents.Value.Remove(KeyOf(from, to), callback);

    /// <summary>Has a state closed by the callback, which ends with <see cref="StateIdentifier.Exit(bool)"/>, such as after an animation.</summary>
    public static void RegisterCustomExitBehaviour(StateIdentifierReference state, Action callback) => customExits.Value.Add(state.Name, callback);
    public static void UnregisterCustomExitBehaviour(StateIdentifierReference state, Action callback) => customExits.Value.Remove(state.Name, callback);

    private static void SubscribeToAnyState(StateEventType type, Action<string> callback)
    {
        // The ref makes the assignment below reach the array's slot; a plain local would change
        // only a copy.
        ref Action<string> callbacks = ref anyStateEvents.Value[(int)type];
        // Taking the callback out first keeps it from being called twice, but moves it to the end:
        // A, B becomes B, A when A subscribes again. An empty slot is null, which both operators
        // accept.
        callbacks = callbacks - callback + callback;
    }

    private static void UnsubscribeToAnyState(StateEventType type, Action<string> callback) => anyStateEvents.Value[(int)type] -= callback;

    /// <summary>
    /// The direction counts: "A-&gt;B" and "B-&gt;A" are separate keys.
    /// </summary>
    private static string KeyOf(StateIdentifierReference from, StateIdentifierReference to) => $"{from.Name}->{to.Name}";

    private static void DispatchStateEvent(StateIdentifier state, StateEventType type)
    {
        stateEvents.Value[(int)type].Call(state.Name);
        Guard.CallEach(anyStateEvents.Value[(int)type], state.Name);
    }

    /// <summary>
    /// On entering, displaced holds all other open states, not just the former front: with A and B
    /// open, C entering calls "A-&gt;C" and then "B-&gt;C".
    /// </summary>
    private static void DispatchTransitionEvent(StateIdentifier entering, IEnumerable<StateIdentifier> displaced)
    {
        foreach (StateIdentifier state in displaced) transitionEvents.Value.Call(KeyOf(state, entering));
    }

    /// <summary>Callbacks by the name of what they wait for. One that is added twice is called once.</summary>
    private sealed class CallbackTable
    {
        private readonly Dictionary<string, Action> callbacks = [];

        public void Add(string key, Action callback) => callbacks[key] = callbacks.GetValueOrDefault(key) - callback + callback;
        /// <summary>
        /// Removing the last callback leaves the key with a null value, which Call treats like a
        /// missing key.
        /// </summary>
        public void Remove(string key, Action callback) => callbacks[key] = callbacks.GetValueOrDefault(key) - callback;

        /// <summary>Whether there was anyone to call.</summary>
        public bool Call(string key)
        {
            // Delegates are immutable, so this local keeps the callbacks as they were at the
            // start. One that unregisters itself during the call still makes the result true, and
            // StateMachine.Exit still leaves the closing to it.
            Action waiting = callbacks.GetValueOrDefault(key);
            Guard.CallEach(waiting);
            return waiting != null;
        }
    }
}
