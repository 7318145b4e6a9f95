using Engine.Input;

namespace Game.States;

/// <summary>Makes its object the one that shows a state.</summary>
public sealed class RegisterNonAddressableStateIdentifier : Behaviour
{
    [Field] private StateIdentifier stateIdentifier;

    protected override void Initialize() => stateIdentifier.SetStateSceneObject(SceneObject);
}

/// <summary>Enters a state as soon as its scene is there.</summary>
public sealed class EnterStateIdentifier : Behaviour
{
    [Field] private StateIdentifier stateIdentifier;

    /// <summary>A popup may be on its way in at this very moment. The scene would then be left without its state, so that waits its turn.</summary>
    protected override void Begin()
    {
        if (stateIdentifier.Enter() || stateIdentifier.IsOpen) return;
        stateIdentifier.Queue();
        Life.AtEnd(stateIdentifier.Dequeue);
    }
}

/// <summary>Brings the back key to the topmost state.</summary>
public sealed class StateMachineKeyboardController : Behaviour
{
    protected override void Update()
    {
        if (Input.BackPressed) StateMachine.OnUserPressEscape();
    }
}
