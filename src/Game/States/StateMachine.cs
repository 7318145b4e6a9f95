using System.Collections;
using Engine.Scenes;
using Game.Core;
using Game.Debug;
using Game.Variables;

namespace Game.States;

/// <summary>
/// Opens, stacks and closes every screen and popup. The topmost open state has the focus. Only one state enters at a
/// time; those that have to wait are tried again whenever something changes.
/// </summary>
[DebuggableClass("StateMachine")]
public sealed partial class StateMachine : SingletonAsset<StateMachine>
{
    [Field] private StateIdentifierListVariable openStates;
    [Field] private StringVariable debugVariables;

    private readonly Dictionary<StateIdentifier, StateHandle> stateHandles = [];
    private readonly List<StateIdentifier> stateQueue = [];
    private readonly Dictionary<string, StateIdentifier> stateNameToIdentifier = [];
    private readonly HashSet<string> history = [];
    private StateHandle ongoingEnter;

    /// <summary>The open states, the lowest first.</summary>
    public IReadOnlyList<StateIdentifier> OpenStates => openStates.Value;
    /// <summary>The topmost open state, or nothing.</summary>
    public StateIdentifier FocusedState => OpenStates.Count > 0 ? OpenStates[^1] : null;

    /// <summary>Whether a state was entered in this run, or came along with one that was.</summary>
    public static bool HasStateOnHistory(StateIdentifierReference state) => Instance.history.Contains(state.Name);
    public static bool HasStateOnHistory(StateIdentifierReference[] states) => Array.TrueForAll(states, HasStateOnHistory);

    /// <summary>Tells the topmost state that the back key was pressed, and closes it if that is what the key does there.</summary>
    public static void OnUserPressEscape()
    {
        StateIdentifier focused = Instance.FocusedState;
        if (focused == null) return;
        DispatchStateEvent(focused, StateEventType.OnUserPressEscape);
        if (focused.ExitOnEscape) Instance.Exit(focused, false);
    }

    public bool IsOpen(StateIdentifier state) => openStates.Value.Contains(state);
    public bool IsQueued(StateIdentifier state) => stateQueue.Contains(state);

    /// <summary>The state with this name, if it was entered in this run.</summary>
    public StateIdentifier GetStateByName(string name) => stateNameToIdentifier.GetValueOrDefault(name);

    public bool MayEnter(StateIdentifier state) =>
        state != null && !IsOpen(state) && ongoingEnter == null && (!state.HasRequirements || state.Requirements.MeetRequirements(this));

    /// <summary>Lets a state enter as soon as it may.</summary>
    public void Queue(StateIdentifier state)
    {
        if (IsQueued(state)) return;
        stateQueue.Add(state);
        CheckQueuedStates();
    }

    public void Dequeue(StateIdentifier state)
    {
        Forget(state);
        CheckQueuedStates();
    }

    /// <summary>Opens a state that may enter; without an object to load, before the call returns.</summary>
    internal void Enter(StateIdentifier state) => CoroutineSurrogate.StartCoroutine(EnterEnumerator(state));

    /// <summary>Closes a state, or has its custom exit do it.</summary>
    internal void Exit(StateIdentifier state, bool fromCustomExit)
    {
        if (!IsOpen(state) || !fromCustomExit && customExits.Value.Call(state.Name)) return;
        stateHandles.Remove(state, out StateHandle handle);
        Guard.Call(() => openStates.Remove(state));
        if (handle == ongoingEnter) ongoingEnter = null;
        handle.Unload();
        BringForward(state);
        UpdateOpenStateOrder();
        CheckQueuedStates();
        DispatchStateEvent(state, StateEventType.OnExit);
    }

    /// <summary>Tells the objects of all open states where they stand.</summary>
    internal void UpdateOpenStateOrder()
    {
        for (int i = 0; i < OpenStates.Count; i++)
        {
            if (OpenStates[i].StateSceneObject == null) continue;
            foreach (IOnStateHandleOrderChanged listener in OpenStates[i].StateSceneObject.GetComponentsInChildren<IOnStateHandleOrderChanged>())
                listener.OnOrderChanged(i);
        }
    }

    protected override void OnAssetEnabled()
    {
        base.OnAssetEnabled();
        DebugMenu.RegisterDebuggableObject(this);
        SceneManager.Loaded += OnSceneLoaded;
        SceneManager.Unloaded += OnSceneUnloaded;
        SceneManager.ActiveChanged += OnActiveSceneChanged;
    }

    protected override void OnAssetDisabled()
    {
        SceneManager.Loaded -= OnSceneLoaded;
        SceneManager.Unloaded -= OnSceneUnloaded;
        SceneManager.ActiveChanged -= OnActiveSceneChanged;
    }

    private IEnumerator EnterEnumerator(StateIdentifier state)
    {
        StateHandle handle = ongoingEnter = stateHandles[state] = new(state);
        stateQueue.Remove(state);
        stateNameToIdentifier.TryAdd(state.Name, state);
        history.Add(state.Name);
        foreach (StateIdentifier child in state.ChildStates) history.Add(child.Name);
        Guard.Call(() => openStates.Add(state));

        yield return CoroutineSurrogate.StartCoroutine(handle.Load()); // on its own, so that its fault ends only itself
        if (ongoingEnter != handle) yield break; // closed meanwhile, or its scene is gone
        if (!handle.Succeeded)
        {
            ongoingEnter = null;
            stateHandles.Remove(state);
            Guard.Call(() => openStates.Remove(state));
            yield break;
        }

        StateIdentifier[] displaced = [.. OpenStates.Where(other => other != state)];
        if (state.Root) CloseAll(displaced);
        else PutBehind(state, displaced);
        ongoingEnter = null;
        UpdateOpenStateOrder();
        CheckQueuedStates();
        DispatchStateEvent(state, StateEventType.OnEnter);
        DispatchTransitionEvent(state, displaced);
    }

    private void CloseAll(StateIdentifier[] closing)
    {
        for (int i = closing.Length - 1; i >= 0; i--) Exit(closing[i], false);
    }

    private void PutBehind(StateIdentifier front, StateIdentifier[] displaced)
    {
        foreach (StateIdentifier state in displaced)
        {
            if (!stateHandles.TryGetValue(state, out StateHandle handle)) continue;
            handle.EnteredBackground(front);
            DispatchStateEvent(state, StateEventType.OnEnterBackground);
        }
    }

    /// <summary>Brings back what a closed state covered, down to the first state that covers the rest.</summary>
    private void BringForward(StateIdentifier closed)
    {
        StateIdentifier[] remaining = [.. OpenStates];
        for (int i = remaining.Length - 1; i >= 0; i--)
        {
            StateIdentifier state = remaining[i];
            if (!stateHandles.TryGetValue(state, out StateHandle handle)) continue;
            handle.EnteredForeground(closed);
            DispatchStateEvent(state, StateEventType.OnEnterForeground);
            DispatchTransitionEvent(state, [closed]);
            if (state.Fullscreen) break;
        }
    }

    /// <summary>Lets the first waiting state in that may enter. Its own entering then looks for the next.</summary>
    private void CheckQueuedStates()
    {
        StateIdentifier next = stateQueue.Find(MayEnter);
        if (next != null) next.Enter();
    }

    private void OnSceneLoaded(Scene scene, SceneMode mode)
    {
        if (mode == SceneMode.Single) ForgetOpenStates();
        CheckQueuedStates();
    }

    /// <summary>What was open or waited for its turn was about the scene that is gone, unless it waits for another.</summary>
    private void OnSceneUnloaded(Scene scene)
    {
        if (SceneManager.Scenes.Count > 0) CheckQueuedStates();
        else
        {
            foreach (StateIdentifier state in stateQueue.FindAll(static state => state.Requirements is not { RequiresScene: true })) Forget(state);
            ForgetOpenStates();
        }
    }

    private void Forget(StateIdentifier state)
    {
        if (stateQueue.Remove(state)) state.TellForgotten();
    }

    private void OnActiveSceneChanged(Scene previous, Scene current) => CheckQueuedStates();

    /// <summary>Closes all states at once: their objects went with their scene.</summary>
    private void ForgetOpenStates()
    {
        StateIdentifier[] closed = [.. OpenStates];
        foreach (StateHandle handle in stateHandles.Values) handle.GiveUp();
        ongoingEnter = null;
        openStates.Value.Clear();
        stateHandles.Clear();
        foreach (StateIdentifier state in closed) DispatchStateEvent(state, StateEventType.OnExit);
    }

    [DebuggableAction("Print Open States")]
    public void PrintOpenStates()
    {
        IEnumerable<string> lines = OpenStates.Select((state, order) => $"State Order: {order - OpenStates.Count} - {state.Name}");
        debugVariables.Value = string.Join('\n', lines.Reverse());
    }

    [DebuggableAction("Print States Queue")]
    public void PrintQueuedStates() =>
        debugVariables.Value = string.Join('\n', stateQueue.Select(static (state, position) => $"Queue Position: {position} - {state.Name}"));
}
