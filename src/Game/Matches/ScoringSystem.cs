using Game.Configuration.Tables;
using Game.Variables;

namespace Game.Matches;

/// <summary>Adds up the score of a match and writes down what each point was given for.</summary>
public sealed class ScoringSystem : DataAsset
{
    [Field] private StringVariable logVariable;
    [Field] private ShotAwardConfigurationEntityObserver scoringConfiguration;
    // Counted for as long as the player plays.
    [Field] private IntVariable totalBallsPotted;
    [Field] private IntVariable totalCushionShots;
    [Field] private IntVariable totalCombinationShots;
    [Field] private IntVariable totalMultiShots;

    /// <summary>Raised with the points that were added.</summary>
    public event Action<int> OnScoreAdded;

    private static MatchVariables Shared => MatchVariables.Instance;
    private ShotAwardConfigurationEntity Awards => scoringConfiguration.Entity;

    /// <summary>What a turn that is left at the win is worth.</summary>
    public int ScoreOfTurnLeft => Shared.ExtraShots.Value > 0 ? Awards.RemainingExtraShotAward : Awards.RemainingShotAward;

    public void SetupMatch()
    {
        Shared.CurrentScore.ResetVariable();
        logVariable.Value = "";
    }

    public void AddScore(int amount)
    {
        Shared.CurrentScore.Value += amount;
        OnScoreAdded?.Invoke(amount);
    }

    public void OnTargetPotted() => Award(totalBallsPotted, "Target Potted", Awards.TargetAward);
    public void OnCombinationShot() => Award(totalCombinationShots, "Combo Shot", Awards.CombinationShotAward);
    public void OnCushionShot() => Award(totalCushionShots, "Cushion Shot", Awards.CushionShotAward);
    public void OnMultiShot() => Award(totalMultiShots, "Multi Shot", Awards.MultiShotAward);

    /// <param name="count">The length of the streak.</param>
    public void OnConsecutiveShot(int count)
    {
        if (count >= 2) Award($"Consecutive Shot ({count})", Awards.ConsecutiveShotAward * (count - 1));
    }

    /// <summary>Turns one turn left at the win into score.</summary>
    public void OnMatchEndSingleTurnScore() => AddScore(ScoreOfTurnLeft);

    private void Award(IntVariable counter, string reason, int amount)
    {
        counter.Value++;
        Award(reason + " ", amount);
    }

    private void Award(string reason, int amount)
    {
        AddScore(amount);
        logVariable.Value += $"{Shared.CurrentTurn.Value}: {reason}({amount}){Environment.NewLine}";
    }
}
