namespace Game.Matches.Rules.Turns;

/// <summary>Gives a star for each of the level's scores that was reached.</summary>
public sealed class MatchAwardsRuleDefault : MatchAwardsRule
{
    public override int CalculateAwardForRemainingShots(int remainingTurns) => 0;
    public override int CalculateStarsWon() => Shared.CurrentLevel.Value.CountStars(Shared.CurrentScore.Value);
    public override int OnMatchWin(int remainingTurns, int previousStars) => CalculateStarsWon();
}
