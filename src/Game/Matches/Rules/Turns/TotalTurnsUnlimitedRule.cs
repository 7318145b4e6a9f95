namespace Game.Matches.Rules.Turns;

/// <summary>The player shoots until the goal is reached.</summary>
public sealed class TotalTurnsUnlimitedRule : TotalTurnsRule
{
    public override bool HasUnlimitedTurns => true;
    public override int RemainingTurns => 0;

    protected override void FinishMatch() => Shared.CurrentMatchState.Value = MatchState.Won;
}
