using Game.Economy;
using Game.Matches;
using Game.Shot;

namespace Game.Presentation;

/// <summary>Takes back the last shot, once there is one.</summary>
public sealed class RedoTurnButton : ConsumableCommandButton
{
    [Field] private MatchHistory matchHistory;

    protected override bool CanUse => base.CanUse && matchHistory.HistorySize > 1;
}

/// <summary>Lets the player move the cue ball, unless that is allowed already.</summary>
public sealed class RepositionCueBallButton : ConsumableCommandButton
{
    protected override bool CanUse => base.CanUse && !Match.IsMoveCueBallActive.Value;
}

/// <summary>Lengthens the aiming line for a shot, once for each.</summary>
public sealed class AimBoostButton : ConsumableCommandButton
{
    protected override bool CanUse => base.CanUse && ShotVariables.Instance.CurrentAimBoost.Value == 0;
}
