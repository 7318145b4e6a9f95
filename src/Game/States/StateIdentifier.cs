namespace Game.States;

/// <summary>
/// A screen, popup, overlay or tutorial step: what it is called, how it gets along with those around it, and the place
/// to open and close it. Only one of each name exists.
/// </summary>
public class StateIdentifier : DataAsset
{
    [Field] private bool root;
    [Field] private bool fullscreen;
    [Field] private string addressableAsset = "";
    [Field] private bool managedActiveState;
    [Field] private bool disablesBackgroundInput = true;
    [Field] private StateIdentifier[] childStates = [];
    [Field] private StateRequirementData requirements;
    [Field] private bool exitOnEscape;

    /// <summary>Raised when the state was entered through <see cref="Enter"/>; its object may still be loading.</summary>
    public event Action OnStateEnterEvent;
    /// <summary>Raised when the state was left through <see cref="Exit()"/>.</summary>
    public event Action OnStateExitEvent;
    /// <summary>Raised when the state waits for its turn no longer, although that never came.</summary>
    public event Action OnStateForgottenEvent;

    /// <summary>Whether entering it closes every other state.</summary>
    public bool Root => root;
    /// <summary>Whether it covers the screen, so that what lies below need not be shown.</summary>
    public bool Fullscreen => fullscreen;
    /// <summary>The template of its object, if the state itself brings it along and takes it away.</summary>
    public string AddressableAsset => addressableAsset;
    public bool Addressable => !string.IsNullOrEmpty(addressableAsset);
    /// <summary>Whether its object is switched on and off with the state.</summary>
    public bool ManagedActiveState => managedActiveState;
    /// <summary>Whether the controls of the states below rest while it is open.</summary>
    public bool DisablesBackgroundInput => disablesBackgroundInput;
    /// <summary>States that come and go with this one.</summary>
    public IReadOnlyList<StateIdentifier> ChildStates => childStates;
    public StateRequirementData Requirements => requirements;
    public bool HasRequirements => requirements is { IsValid: true };
    /// <summary>Whether the back key closes it.</summary>
    public bool ExitOnEscape => exitOnEscape;
    /// <summary>The object that shows the state, if there is one.</summary>
    public SceneObject StateSceneObject { get; private set; }

    public bool IsOpen => StateMachine.Instance.IsOpen(this);
    public bool IsQueued => StateMachine.Instance.IsQueued(this);
    public bool MayEnter => StateMachine.Instance.MayEnter(this);

    /// <summary>Opens the state. If it may not open now, it waits for its turn when it has requirements, and is forgotten otherwise.</summary>
    /// <returns>Whether it opened.</returns>
    public bool Enter()
    {
        if (!MayEnter)
        {
            if (HasRequirements) Queue();
            return false;
        }
        StateMachine.Instance.Enter(this);
        foreach (StateIdentifier child in childStates) child.Enter();
        Guard.CallEach(OnStateEnterEvent);
        return true;
    }

    /// <summary>Closes the state. One with a custom exit closes by itself, when that is done.</summary>
    public void Exit() => Exit(customExit: false);

    /// <param name="customExit">Whether this is the custom exit's own last step.</param>
    public void Exit(bool customExit)
    {
        if (!IsOpen) return;
        StateMachine.Instance.Exit(this, customExit);
        if (IsOpen) return;
        foreach (StateIdentifier child in childStates) child.Exit(customExit);
        Guard.CallEach(OnStateExitEvent);
    }

    public void Queue() => StateMachine.Instance.Queue(this);
    public void Dequeue() => StateMachine.Instance.Dequeue(this);

    internal void TellForgotten() => Guard.CallEach(OnStateForgottenEvent);

    /// <summary>Waits until the state is open.</summary>
    public System.Collections.IEnumerator WaitBeOpenEnumerator()
    {
        while (!IsOpen) yield return null;
    }

    /// <summary>Tells which object shows the state from now on.</summary>
    public void SetStateSceneObject(SceneObject target)
    {
        if (target != null)
        {
            if (HasRequirements) requirements.Place(target);
            if (managedActiveState) target.SetActive(true);
        }
        StateSceneObject = target;
        StateMachine.Instance.UpdateOpenStateOrder();
    }

    /// <inheritdoc cref="StateIdentifierReference.Subscribe"/>
    public void Subscribe(Lifetime owner, StateEventType type, Action callback) => new StateIdentifierReference(Name).Subscribe(owner, type, callback);

    public void SubscribeToStateEvent(StateEventType type, Action callback) => StateMachine.SubscribeToStateEvent(this, type, callback);
    public void UnsubscribeToStateEvent(StateEventType type, Action callback) => StateMachine.UnsubscribeToStateEvent(this, type, callback);
    public void RegisterCustomExitBehaviour(Action callback) => StateMachine.RegisterCustomExitBehaviour(this, callback);
    public void UnregisterCustomExitBehaviour(Action callback) => StateMachine.UnregisterCustomExitBehaviour(this, callback);
}

/// <summary>Lets a field ask for this one state.</summary>
public sealed class ConsecutiveRewardStateIdentifier : StateIdentifier;

/// <inheritdoc cref="ConsecutiveRewardStateIdentifier"/>
public sealed class FadeOverlayPopupStateIdentifier : StateIdentifier;

/// <inheritdoc cref="ConsecutiveRewardStateIdentifier"/>
public sealed class OpenBoxStateIdentifier : StateIdentifier;
