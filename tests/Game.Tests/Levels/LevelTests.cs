/*
 * Starts each level listed under levels/ in one reused match and holds the running table against
 * what the level's files say. The check gathers broken rules in a list and fails once at the end,
 * so a single run names the mistakes of all levels. The picture run, started only by hand, lets
 * each level play a while and saves what is drawn. A level has to be started before its balls are
 * read, since they come from the shared state of the running match.
 */
using System.Numerics;
using Engine.Content;
using Game.Levels;
using Game.Matches;
using Game.Physics;
using Game.Tests.Matches;
using Game.Variables;
using Xunit;
using static Game.Tests.Matches.PlayedMatch;

namespace Game.Tests.Levels;

/// <summary>What every level in the content must keep to.</summary>
public class LevelTests
{
    private static IEnumerable<string> Names => ContentFiles.List("levels/", ".json").Select(Path.GetFileNameWithoutExtension);

    [Fact]
    public void EveryLevelIsSound()
    {
        using PlayedMatch match = new("FirstLight");
        List<string> mistakes = [];
        foreach (string name in Names)
        {
            LevelSettings level = LevelFile.GetSettings(name);
            // Keyed by name, so two balls of one name in a layout throw here and end the test
            // instead of adding a mistake.
            Dictionary<string, Vector3> authored = LevelFile.GetLayout(name).Balls.ToDictionary(ball => ball.Name, ball => ball.Transform.LocalPosition);
            match.Start(name);

            Ball[] balls = Shared.CurrentBalls.Values;
            Check(balls.Count(ball => ball.Type == BallType.Cue) == 1, "There is exactly one cue ball.");
            Check(balls.All(ball => ball.Radius == balls[0].Radius), "All balls have the same size.");
            // A ball that starting the level has moved by 0.1 or more from its authored place
            // counts as having had no room there.
            foreach (Ball ball in balls)
                Check(Vector2.Distance(ball.Position, authored[ball.Name].AsVector2()) < 0.1f, $"{ball.Name} has no room where it is put.");

            RulesetIndexer rules = level.RulesetIndexer;
            if (rules.SequenceRule == BallSequenceRuleId.On)
            {
                Check(rules.TargetBallsRule == TargetBallsRuleId.Off, "Where there is an order, it alone names the targets.");
                Check(balls.Any(ball => ball.GetComponent<BallSequencer>().UseBallSequence), "Some ball has a place in the order.");
            }
            if (rules.TargetBallsRule == TargetBallsRuleId.On) Check(balls.Any(ball => ball.GetComponent<BallTargetter>().IsTarget), "Some ball is a target.");
            if (rules.SpawnerRule != BallSpawnRuleId.Off) Check(balls.Any(ball => ball.GetComponent<BallSpawner>().SpawnBall), "Some ball comes later.");
            // The pattern asks for exactly three scores, each above the one before: 100, 200, 200
            // fails, and so does a missing list.
            Check(level.ScoreProgression is [int one, int two, int three] && one < two && two < three, "Three rising scores earn the stars.");
            Check(State == MatchState.Ongoing, "It is not decided before the first shot.");

            // Notes the mistake and goes on, so one broken rule does not hide the next.
            void Check(bool isSo, string rule)
            {
                if (!isSo) mistakes.Add($"{name}: {rule}");
            }
        }
        Assert.True(mistakes.Count == 0, string.Join('\n', mistakes));
    }

    /// <summary>Leaves a picture of each level in artifacts/, to be looked at side by side.</summary>
    [Fact(Explicit = true)]
    public void Pictures()
    {
        using PlayedMatch match = new("FirstLight");
        foreach (string name in Names)
        {
            // Repeated failures earn more turns, so the count is cleared to show the level as it
            // is first met.
            Library.Get<IntVariable>("FailsCounter").ResetVariable();
            match.Start(name);
            match.Game.Play(5);
            match.Game.TakePicture("level-" + name);
        }
    }
}
