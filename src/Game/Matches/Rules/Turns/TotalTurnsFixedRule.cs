namespace Game.Matches.Rules.Turns;

/// <summary>The level allows so many turns. Those left at the end become score.</summary>
public class TotalTurnsFixedRule : TotalTurnsRule
{
    public override bool HasUnlimitedTurns => false;

    public override int RemainingTurns =>
        Shared.CurrentLevel.Value.TurnConstraints + Shared.ExtraShots.Value + Shared.DifficultySegmentationShots.Value - Shared.CurrentTurn.Value + 1;

    public override void PrepareTurns()
    {
        base.PrepareTurns();
        Shared.ExtraShots.ResetVariable();
        Shared.VisualShotsModifier.ResetVariable();
    }

    public override void StartTurn()
    {
        if (Shared.CurrentMatchState.Value == MatchState.Ongoing && RemainingTurns <= 0) Shared.CurrentMatchState.Value = MatchState.LossOutOfTurns;
        else base.StartTurn();
    }

    protected override void FinishMatch() => Shared.CurrentMatchState.Value = MatchState.Won;
}
