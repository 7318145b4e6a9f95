using Game.Economy.Consumables;

namespace Game.Matches;

/// <summary>An undo can also be had when no turn is left.</summary>
public sealed class UndoConsumableProductCommand : ConsumableProductCommand
{
    protected override bool CanUse => base.CanUse || MatchVariables.Instance.CurrentMatchState.Value == MatchState.LossOutOfTurns;
}
