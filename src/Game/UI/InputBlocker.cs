using Engine.Interface;
using Game.Variables;

namespace Game.UI;

/// <summary>Has the invisible area beside it catch all presses while the match takes none.</summary>
public sealed class InputBlocker : Behaviour
{
    [Field] private BoolVariable blockGameplayInput;

    private PointerArea inputBlocker;

    protected override void Initialize() => inputBlocker = GetComponent<PointerArea>();
    protected override void Activate() => blockGameplayInput.Follow(WhileActive, Block);

    private void Block(bool isBlocked) => inputBlocker.IsPointerTarget = isBlocked;
}
