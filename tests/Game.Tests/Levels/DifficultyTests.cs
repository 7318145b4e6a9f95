using System.Numerics;
using Engine.Content;
using Game.Levels;
using Game.Matches;
using Game.Tests.Matches;
using Game.Variables;
using Xunit;
using static Game.Tests.Matches.PlayedMatch;

namespace Game.Tests.Levels;

public class DifficultyTests
{
    private const int Tries = 24, ManyTurns = 30;

    private static IEnumerable<LevelSettings> Levels => Library.Get<WorldLayoutData>("World1").Tours[0].Cities.SelectMany(city => city.Levels);

    [Fact]
    public void AGoodPlayerWinsEveryLevel()
    {
        using PlayedMatch match = new("FirstLight");
        Assert.All(Levels, level =>
        {
            for (int seed = 0; seed < 5; seed++)
            {
                Play(match, level, new ShotFinder(new Random(seed), 0.1f));
                if (State == MatchState.Won) return;
            }
            Assert.Fail($"Five tries were not enough for {level.Name}.");
        });
    }

    /// <summary>
    /// Writes to artifacts/levels.txt how many turns a simple player with a shaking hand needs for each level, and the scores
    /// of those tries that the level's limit lets win. Whoever designs a level sets its limits by that.
    /// </summary>
    [Fact(Explicit = true)]
    public void Survey()
    {
        using PlayedMatch match = new("FirstLight");
        List<string> lines = [];
        foreach (LevelSettings level in Levels)
        {
            int limit = level.TurnConstraints == 0 ? ManyTurns : level.TurnConstraints;
            if (level.TurnConstraints > 0) level.TurnConstraints = ManyTurns;
            List<int> turns = [], scores = [];
            for (int seed = 0; seed < Tries; seed++)
            {
                Play(match, level, new ShotFinder(new Random(seed), 0.5f));
                if (State != MatchState.Won) continue;
                turns.Add(Shared.CurrentTurn.Value - 1);
                if (turns[^1] <= limit) scores.Add(Shared.CurrentScore.Value - (ManyTurns - limit) * (Shared.ExtraShots.Value > 0 ? 100 : 500));
            }
            lines.Add($"{level.Name,-20} won {scores.Count} of {Tries} in {limit}; turns {string.Join(' ', turns.Order())}; scores {string.Join(' ', scores.Order())}");
        }
        File.WriteAllLines(Path.Combine(PlayedGame.Repository, "artifacts/levels.txt"), lines);
    }

    private static void Play(PlayedMatch match, LevelSettings level, ShotFinder player)
    {
        Library.Get<IntVariable>("FailsCounter").ResetVariable(); // those who fail often get more turns
        match.Start(level.Name);
        while (State == MatchState.Ongoing)
        {
            (Vector2 direction, float force) = player.Find();
            match.Shoot(Shared.CueBall.Value.Position + direction, force);
        }
    }
}
