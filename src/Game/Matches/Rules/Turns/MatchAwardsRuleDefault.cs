namespace Game.Matches.Rules.Turns;

/// <summary>Gives a star for each of the level's scores that was reached.</summary>
public sealed class MatchAwardsRuleDefault : MatchAwardsRule
{
    public override int CalculateAwardForRemainingShots(int remainingTurns) => 0;
    public override int CalculateStarsWon(int score) => Shared.CurrentLevel.Value.CountStars(score);
    public override int OnMatchWin(int score, int previousStars) => CalculateStarsWon(score);
}
