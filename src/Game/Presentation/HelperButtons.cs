using Game.Matches;
using Game.Shot;
using Game.States;
using Game.UI.Motion;

namespace Game.Presentation;

/// <summary>Takes back the last shot, once there is one. It is also a way on when no turn is left, and then shows above the offer.</summary>
public sealed class RedoTurnButton : ConsumableCommandButton
{
    [Field] private MatchHistory matchHistory;

    private HighlightableObject lifted;

    private static bool IsOutOfTurns => Match.CurrentMatchState.Value == MatchState.LossOutOfTurns;

    protected override bool CanUse => matchHistory.HistorySize > 1 && (IsOutOfTurns ? IsOwned : base.CanUse);

    public override void OnPress()
    {
        // All helpers rest until the next turn. The undo that follows closes them again.
        if (IsOutOfTurns) Match.CanUseConsumables.Value = true;
        base.OnPress();
    }

    protected override void Initialize()
    {
        base.Initialize();
        lifted = GetComponent<HighlightableObject>();
    }

    protected override void Update()
    {
        base.Update();
        if (IsOutOfTurns && CanUse && StateIdentifiers.OutOfTurnsState.TryToGetStateIdentifier(out StateIdentifier offer) && offer.IsOpen)
            lifted.ShowHighlight(offer.StateSceneObject.Transform);
        else lifted.HideHighlight();
    }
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
