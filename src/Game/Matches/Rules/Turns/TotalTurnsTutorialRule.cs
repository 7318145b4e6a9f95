namespace Game.Matches.Rules.Turns;

/// <summary>The first level can't be lost: its turns never run out. The tutorial puts this rule in place of the level's own.</summary>
public sealed class TotalTurnsTutorialRule : TotalTurnsFixedRule
{
    public override bool HasUnlimitedTurns => true;
    public override int RemainingTurns => Shared.CurrentLevel.Value.TurnConstraints - 1;
}
