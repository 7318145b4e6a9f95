/*
 * Passes what happens on the table to the rules and settles the shot at its end. The pocket
 * handler books a potted ball at once or queues it in toRespotBalls, which HandleShotResults
 * empties. HandleShotResults also compares the potted targets with the count that TakeShot stored,
 * then starts the next turn.
 */
using Game.Matches.Rules;
using Game.Physics;

namespace Game.Matches;

// What the table tells while the balls roll, and when they have come to rest.
public sealed partial class Match
{
    private readonly List<Ball> toRespotBalls = [];

    void ITableMatch.HandleBallPocketCollision(BallPocketCollision collision)
    {
        Ball ball = collision.Ball;
        if (!Shared.CurrentBalls.Contains(ball)) return;
        foreach (ScoreShotRule rule in Ruleset.ScoreShotRules) rule.OnBallPocket(collision, Table.ShotResults, Time.Now);
        foreach (BallPottedRule rule in Ruleset.BallPottedRules) rule.OnBallPotted(ball);
        analytics.OnBallPotted(ball);
        Ruleset.PocketRewardsRule.OnBallPocketed(ball, collision.Pocket);
        // A ball to be respotted has already reached the scoring rules, analytics and pocket
        // rewards, but it never enters PottedBalls or PottedTargetBalls, so it brings the win no
        // closer.
        if (Ruleset.RespotRule.ShouldRespotBall(ball))
        {
            toRespotBalls.Add(ball);
            return;
        }
        Ruleset.VisualPottedBallRule.OnBallPocket(collision);
        if (Shared.CurrentTargetBalls.Contains(ball)) Shared.PottedTargetBalls.AddValue(ball);
        Shared.PottedBalls.AddValue(ball);
        Ruleset.SequenceRule.OnBallPotted(ball);
        Ruleset.PocketRule.OnBallPotted(ball);
        Shared.LastPocketedBall.Value = ball;
        if (IsAllPotted) CloseWhatIsOpen();
    }

    void ITableMatch.HandleBallCollision(BallBallCollision collision)
    {
        foreach (ScoreShotRule rule in Ruleset.ScoreShotRules) rule.OnBallBallCollision(collision);
    }

    void ITableMatch.HandleCushionCollision(BallLineCollision collision)
    {
        foreach (ScoreShotRule rule in Ruleset.ScoreShotRules) rule.OnBallLineCollision(collision);
    }

    void ITableMatch.HandleShotResults()
    {
        ShotResults results = Table.ShotResults;
        foreach (ScoreShotRule rule in Ruleset.ScoreShotRules) rule.OnShotEnd(results);
        foreach (BallPottedRule rule in Ruleset.BallPottedRules) rule.EndTurn(); // may take the whole shot back
        Ruleset.PocketRewardsRule.OnTurnEnd();
        Ruleset.TurnConditionalCommandRule.OnTurnEnd();
        // A redo drops the queue without respotting. Clearing it either way keeps these balls out
        // of the next shot.
        if (!Shared.IsRedoTurnActive.Value)
        {
            foreach (Ball ball in toRespotBalls) Ruleset.RespotRule.RespotBall(ball, Table);
        }
        toRespotBalls.Clear();

        int potted = Count(Shared.PottedTargetBalls);
        // With 3 targets potted before the shot, 3 now means a failure and 4 a success.
        Shared.DidFailShot.Value = potted == 0 || potted == previousPottedTargetBalls;
        Ruleset.AccuracyRule.HandleShotResults(results);
        // A redo counts as failed here even if DidFailShot is false.
        Ruleset.TurnRule.OnShotResolved(Shared.DidFailShot.Value || Shared.IsRedoTurnActive.Value);
        if (Shared.CurrentMatchState.Value == MatchState.Ongoing && !Shared.IsRedoTurnActive.Value) PrepareNewTurn(aimCueAtCenter: true);
    }
}
