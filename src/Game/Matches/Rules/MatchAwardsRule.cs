namespace Game.Matches.Rules;

/// <summary>Says what a win is worth.</summary>
public abstract class MatchAwardsRule : RuleBase
{
    /// <summary>A match starts.</summary>
    public virtual void PrepareTurns() { }
    /// <summary>A turn is being prepared.</summary>
    public virtual void PrepareTurn() { }
    public abstract int CalculateAwardForRemainingShots(int remainingTurns);
    /// <summary>The stars that a score is worth.</summary>
    public abstract int CalculateStarsWon(int score);
    /// <summary>Answers the stars of the win.</summary>
    public abstract int OnMatchWin(int score, int previousStars);
    public virtual void OnMatchLose() { }
}
