using Game.Core.Bootstrap;
using Game.Variables;

namespace Game.Levels;

/// <summary>Keeps the best score of every level.</summary>
public sealed class HighscoreService : BootstrapServiceBase<HighscoreService>
{
    [Field] private HighscoreDataVariable highscoreDataVariable;

    /// <summary>Raised with the level's number and the score.</summary>
    public event Action<int, int> OnNewHighscoreForLevelEvent;

    public override void Initialize() { }

    /// <summary>Answers whether this is the best score so far.</summary>
    public bool ReportScoreForLevel(int levelNumber, int score)
    {
        bool isHighScore = !highscoreDataVariable.TryGetScoreForLevel(levelNumber, out int previous) || previous < score;
        if (isHighScore)
        {
            highscoreDataVariable.AddOrUpdateLevel(levelNumber, score);
            OnNewHighscoreForLevelEvent?.Invoke(levelNumber, score);
        }
        Log.Info($"Report score for level {levelNumber} previous highscore: {previous} new score: {score} Is new Highscore: {isHighScore}");
        return isHighScore;
    }
}

/// <summary>The best scores by level number.</summary>
public sealed class HighscoreDataVariable : BaseVariable
{
    [Field] private Dictionary<int, int> levelToHighscores = [];

    public void AddOrUpdateLevel(int levelNumber, int score) => levelToHighscores[levelNumber] = score;
    public bool TryGetScoreForLevel(int levelNumber, out int score) => levelToHighscores.TryGetValue(levelNumber, out score);
    public override void ResetVariable() => levelToHighscores = [];
}
