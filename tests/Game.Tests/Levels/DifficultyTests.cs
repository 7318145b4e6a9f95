using Engine.Content;
using Game.Levels;
using Game.Matches;
using Game.Tests.Matches;
using Xunit;
using static Game.Tests.Matches.PlayedMatch;

namespace Game.Tests.Levels;

public class DifficultyTests
{
    private const int MostTurns = 25;

    /// <summary>How often a simple player wins each level, for those who design them.</summary>
    [Fact(Explicit = true)]
    public void Survey()
    {
        using PlayedMatch match = new("FirstLight");
        List<string> lines = [];
        foreach (string path in ContentFiles.List("levels/", ".json"))
        {
            string name = Path.GetFileNameWithoutExtension(path);
            int wins = 0, tries = 10, turns = 0;
            List<int> scores = [];
            for (int i = 0; i < tries; i++)
            {
                if (!Play(match, name, new ShotFinder(new Random(i), 0.5f))) continue;
                wins++;
                turns += Shared.CurrentTurn.Value - 1;
                scores.Add(Shared.CurrentScore.Value);
            }
            lines.Add($"{name,-20} {wins,2} of {tries}, in {(float)turns / Math.Max(wins, 1):F1} of {LevelFile.GetSettings(name).TurnConstraints} turns, scores {string.Join(' ', scores.Order())}");
        }
        File.WriteAllLines(Path.Combine(PlayedGame.Repository, "artifacts/levels.txt"), lines);
    }

    private static bool Play(PlayedMatch match, string level, ShotFinder player)
    {
        match.Start(level);
        while (State == MatchState.Ongoing && Shared.CurrentTurn.Value <= MostTurns)
        {
            (System.Numerics.Vector2 direction, float force) = player.Find();
            match.Shoot(Shared.CueBall.Value.Position + direction, force);
        }
        return State == MatchState.Won;
    }
}
