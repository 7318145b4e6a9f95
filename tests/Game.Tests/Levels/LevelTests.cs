using System.Numerics;
using Engine.Content;
using Game.Levels;
using Game.Matches;
using Game.Physics;
using Game.Tests.Matches;
using Xunit;
using static Game.Tests.Matches.PlayedMatch;

namespace Game.Tests.Levels;

/// <summary>What every level in the content must keep to.</summary>
public class LevelTests
{
    [Fact]
    public void EveryLevelIsSound()
    {
        using PlayedMatch match = new("FirstLight");
        List<string> mistakes = [];
        foreach (string path in ContentFiles.List("levels/", ".json"))
        {
            string name = Path.GetFileNameWithoutExtension(path);
            LevelSettings level = LevelFile.GetSettings(name);
            Dictionary<string, Vector3> authored = LevelFile.ReadLayout(name).Balls.ToDictionary(ball => ball.Name, ball => ball.Transform.LocalPosition);
            match.Start(name);
            match.Game.Play(0.5); // until the scene has faded in
            match.Game.TakePicture("level-" + name);

            Ball[] balls = Shared.CurrentBalls.Values;
            Check(balls.Count(ball => ball.Type == BallType.Cue) == 1, "There is exactly one cue ball.");
            Check(balls.All(ball => ball.Radius == balls[0].Radius), "All balls have the same size.");
            foreach (Ball ball in balls.Where(ball => ball.IsInPlay() && !ball.GetComponent<BallSpawner>().SpawnBall))
                Check(Vector2.Distance(ball.Position, new(authored[ball.Name].X, authored[ball.Name].Y)) < 0.1f, $"{ball.Name} has no room where it is put.");

            RulesetIndexer rules = level.RulesetIndexer;
            if (rules.SequenceRule == BallSequenceRuleId.On)
            {
                Check(rules.TargetBallsRule == TargetBallsRuleId.Off, "Where there is an order, it alone names the targets.");
                Check(balls.Any(ball => ball.GetComponent<BallSequencer>().UseBallSequence), "Some ball has a place in the order.");
            }
            if (rules.TargetBallsRule == TargetBallsRuleId.On) Check(balls.Any(ball => ball.GetComponent<BallTargetter>().IsTarget), "Some ball is a target.");
            if (rules.SpawnerRule != BallSpawnRuleId.Off) Check(balls.Any(ball => ball.GetComponent<BallSpawner>().SpawnBall), "Some ball comes later.");
            Check(level.ScoreProgression.Count == 3 && level.ScoreProgression.SequenceEqual(level.ScoreProgression.Order()), "Three rising scores earn the stars.");
            Check(State == MatchState.Ongoing, "It is not decided before the first shot.");

            void Check(bool isSo, string rule)
            {
                if (!isSo) mistakes.Add($"{name}: {rule}");
            }
        }
        Assert.Empty(mistakes);
        Assert.Empty(match.Game.Errors);
    }
}
