/*
 * Brings each level through up to four moments of play and hands each to a callback, which either
 * checks the balls or takes a picture. A simple simulated player makes two shots; if the match is
 * still open, the last is undone and then the cue ball is sent into a pocket on purpose. The
 * callback reads the balls, targets and rules from the shared state of the running match, so it
 * has to do its work before the next moment is played.
 */
using System.Numerics;
using Engine.Content;
using Engine.Drawing;
using Game.Economy.Lives;
using Game.Levels;
using Game.Matches;
using Game.Matches.Rules;
using Game.Physics;
using Game.Tests.Matches;
using Game.Variables;
using Xunit;
using static Game.Tests.Matches.PlayedMatch;

namespace Game.Tests.Levels;

/// <summary>Every level as it looks in the middle of play, when balls have come late, come back or been put back.</summary>
public class MidPlayTests
{
    [Fact]
    public void EveryBallAtRestHasItsSizeAndEveryTargetItsMark()
    {
        // Gathered over all levels and moments, so that one failure lists them together; the
        // moment's text begins with the level's name.
        List<string> mistakes = [];
        PlayOnEveryLevel((_, moment) =>
        {
            RulesetIndexer rules = Shared.CurrentLevel.Value.RulesetIndexer;
            // Either rule alone brings marks. With both off no ball may be marked, even one that
            // is among the current targets.
            bool hasMarks = RulesDatabase.IsSequenceRuleOn(rules.SequenceRule) || RulesDatabase.IsTargetRuleOn(rules.TargetBallsRule);
            foreach (Ball ball in Shared.CurrentBalls.Values.Where(static ball => ball.IsInPlay()))
            {
                SphereRenderer face = ball.GetComponentInChildren<SphereRenderer>();
                // Ball and face are scaled separately and only the product counts: 0.5 times 2
                // passes. The comparison is exact, so a ball still growing or fading at this
                // moment is reported.
                Vector3 size = face.Transform.LocalScale * ball.Transform.LocalScale;
                if (size != Vector3.One || face.Color.A != 1) mistakes.Add($"{moment}: {ball.Name} is drawn at {size.X} with alpha {face.Color.A}.");
                bool isMarked = ball.Transform.Find("Target").SceneObject.IsActive, shouldBe = hasMarks && Shared.CurrentTargetBalls.Contains(ball);
                if (isMarked != shouldBe) mistakes.Add($"{moment}: {ball.Name} is{(isMarked ? "" : " not")} marked.");
            }
        });
        Assert.True(mistakes.Count == 0, string.Join('\n', mistakes));
    }

    /// <summary>Leaves pictures of each level in artifacts/mid-play/, to be looked at side by side.</summary>
    [Fact(Explicit = true)]
    public void Pictures() => PlayOnEveryLevel(static (match, moment) => match.Game.TakePicture("mid-play/" + moment));

    /// <summary>Looks at each level a second after each of some turns, when everything has come to rest.</summary>
    private static void PlayOnEveryLevel(Action<PlayedMatch, string> look)
    {
        using PlayedMatch match = new("FirstLight");
        match.Game.ExpectErrors(NoPocketInSight);
        match.Game.FramesPerSecond = 20;
        // The run goes through all levels in one match and should not depend on how many lives are
        // left.
        LivesService.Instance.AddInfiniteLives(99);
        foreach (string name in ContentFiles.List("levels/", ".json").Select(Path.GetFileNameWithoutExtension))
        {
            Library.Get<IntVariable>("FailsCounter").ResetVariable();
            match.Start(name);
            // A new player with the same seed for each level, so its shots do not depend on how
            // many random numbers earlier levels used up.
            ShotFinder player = new(new Random(1), degreesOff: 0.1f);
            // A level decided by the first shot is looked at once, and one decided by the second
            // twice, because the second shot is not tried after a deciding first.
            if (!Shoot("1 after a shot") || !Shoot("2 after another")) continue; // a steady hand may need no more
            match.Undo();
            Look("3 after an undo");
            LoseCueBall(match);
            Look("4 after the cue ball fell");

            bool Shoot(string moment)
            {
                Stroke stroke = player.Play(player.Find());
                // The match is told a point to aim at and not an angle, so one is taken 100 units
                // from the cue ball along the stroke.
                match.Shoot(Shared.CueBall.Value.Position + stroke.Direction * 100, stroke.Force, new(0, stroke.TopSpin), 0.05);
                Look(moment);
                return State == MatchState.Ongoing;
            }

            void Look(string moment)
            {
                match.Game.Play(1);
                look(match, $"{name} {moment}");
            }
        }
    }

    private static void LoseCueBall(PlayedMatch match)
    {
        Pocket pocket = Shared.CurrentPockets.Values[0].PocketRepresentation;
        // Lies 8 units beyond the aim position, on the line from the pocket through it: with the
        // pocket at (0, 0) and the aim position at (3, 0) this is (11, 0). A shot at the pocket
        // from there runs straight in. The two positions must differ, or there is no direction to
        // normalize.
        Vector2 before = pocket.AimPosition + Vector2.Normalize(pocket.AimPosition - pocket.Position) * 8;
        Shared.CurrentTable.Value.RespotBall(Shared.CueBall.Value, before, RespotRule.FindBestFit);
        match.Shoot(pocket.Position, 0.2f, secondsAFrame: 0.05);
    }
}
