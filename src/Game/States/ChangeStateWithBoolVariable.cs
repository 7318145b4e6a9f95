using Game.Variables;

namespace Game.States;

/// <summary>Opens states when a flag goes up and closes them when it goes down.</summary>
public sealed class ChangeStateWithBoolVariable : Behaviour
{
    [Field] private StateIdentifier[] statesToEnter = [];
    [Field] private BoolVariable variable;
    [Field] private bool invert;

    protected override void Initialize() => variable.Subscribe(this, ChangeStates);

    private void ChangeStates(bool value)
    {
        foreach (StateIdentifier state in statesToEnter)
        {
            if (value != invert) state.Enter();
            else state.Exit();
        }
    }
}
