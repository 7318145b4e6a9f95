/*
 * Aims the cue ball at every target ball of every level, in random layouts, and reads the ends of
 * the drawn guidelines. Each aim is given to the guideline directly, without a mouse, and its
 * lines are then compared with the bounds and cushions of the table. Aims that go astray are
 * collected, and the test fails at the end with the whole list.
 */
using System.Numerics;
using Engine.Content;
using Engine.Objects;
using Game.Cues;
using Game.Physics;
using Game.Shot;
using Game.Tests.Matches;
using Xunit;
using static Game.Tests.Matches.PlayedMatch;

namespace Game.Tests.Shot;

public class GuidelineTests
{
    /// <summary>
    /// The longest lines are tried, between balls that lie anywhere, many of them at a cushion. Within a ball's width, where a line tells no
    /// more than the direction, it may reach over the cushion.
    /// </summary>
    [Fact]
    public void NoLineLeavesTheTable()
    {
        using PlayedMatch match = new("FirstLight");
        // The fixed seed makes the layouts the same in every run, so a failure can be repeated.
        Random random = new(6);
        List<string> astray = [];
        foreach (string level in ContentFiles.List("levels/", ".json").Select(Path.GetFileNameWithoutExtension))
        {
            match.Start(level);
            Shared.CurrentCueData.Value = Library.Get<CueData>("BitsAndPieces");
            Library.Get<AimBoostCommand>("AimBoostCommand").Execute();
            Table table = Shared.CurrentTable.Value;
            Ball cueBall = Shared.CueBall.Value;
            Guideline guideline = Loaded.First<Guideline>();
            for (int layout = 0; layout < 4; layout++)
            {
                foreach (Ball ball in Shared.CurrentBalls.Values.Where(static ball => ball.IsInPlay()))
                    table.RespotBall(ball, new(random.Next(-140, 140), random.Next(-70, 70)), RespotRule.FindBestFitConsiderBorder);
                // The cut runs from -0.95 to 0.95 in 20 steps, where 0 is a full hit and about 1
                // on either side would just miss.
                foreach (Ball aimed in Shared.CurrentTargetBalls.Values)
                    for (float cut = -0.95f; cut < 1; cut += 0.1f)
                    {
                        // A vector across the line, two radii long: the distance between the
                        // centres at which equal balls touch.
                        Vector2 line = aimed.Position - cueBall.Position, aside = Vector2.Normalize(new(-line.Y, line.X)) * 2 * aimed.Radius;
                        guideline.OnCueMoved(line + aside * cut);
                        if (!guideline.IsPointingToLegalBall) continue;
                        // Another ball may be in the way, so the ball that is really hit first is
                        // asked for, as its line starts there.
                        Vector2 target = table.PredictFirstContact(cueBall, line + aside * cut).Target.Position;
                        if (IsAstray("HitBallWay", target) || IsAstray("HitBallBoost", target)
                            || IsAstray("CueBallWay", guideline.HitPosition) || IsAstray("CueBallBoost", guideline.HitPosition))
                            astray.Add($"{level}: from {cueBall.Position} to {target}, {cut} beside {aimed.Position}");
                    }

                bool IsAstray(string name, Vector2 ball)
                {
                    // The last hundredth is left out, so a line of 100 is tested up to 99 and may
                    // end right at the edge.
                    Vector2 end = Vector2.Lerp(ball, PlayedGame.Find(name).GetComponent<AimLine>().End, 0.99f);
                    return Vector2.Distance(ball, end) > 2 * cueBall.Radius
                        && (!table.IsBallInBounds(end, 0) || table.IsLineIntersectingCushions(ball, end));
                }
            }
        }
        Assert.True(astray.Count == 0, $"{astray.Count} aims:\n{string.Join('\n', astray)}");
    }
}
