using Engine.Interface;
using Game.States;

namespace Game.UI;

/// <summary>Lets a press wander further on one screen than on all others before it becomes a drag.</summary>
public sealed class DragThresholdAdapter : Behaviour
{
    [Field] private StateIdentifierListVariable openStates;
    [Field] private StateIdentifier baseState;
    // In screen units.
    [Field] private int globalDragThreshold;
    [Field] private int baseStateDragThreshold;

    protected override void Initialize() => openStates.Subscribe(this, Adapt);

    private void Adapt(List<StateIdentifier> open) =>
        EventSystem.DragThreshold = open.Count > 0 && open[^1] == baseState ? baseStateDragThreshold : globalDragThreshold;
}
