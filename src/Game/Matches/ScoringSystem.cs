using Game.Configuration.Tables;

namespace Game.Matches;

/// <summary>Adds what a shot is worth to the score of the match.</summary>
public sealed class ScoringSystem : DataAsset
{
    [Field] private ShotAwardConfigurationEntityObserver scoringConfiguration;

    /// <summary>Raised with the added amount.</summary>
    public event Action<int> OnScoreAdded;

    private static MatchVariables Shared => MatchVariables.Instance;

    public void SetupMatch() => Shared.CurrentScore.ResetVariable();

    public void AddScore(int amount)
    {
        Shared.CurrentScore.Value += amount;
        OnScoreAdded?.Invoke(amount);
    }

    /// <summary>Called for every turn left at the win.</summary>
    public void OnMatchEndSingleTurnScore()
    {
        ShotAwardConfigurationEntity awards = scoringConfiguration.Entity;
        AddScore(Shared.ExtraShots.Value > 0 ? awards.RemainingExtraShotAward : awards.RemainingShotAward);
    }
}
