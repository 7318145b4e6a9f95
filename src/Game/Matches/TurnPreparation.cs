using Game.Matches.Rules;
using Game.Physics;

namespace Game.Matches;

/// <summary>What the rules do before a turn, a new one or one that an undo has brought back. The order of the calls is binding.</summary>
public sealed class TurnPreparation(Ruleset rules)
{
    private static MatchVariables Shared => MatchVariables.Instance;

    /// <summary>Makes a target of every ball but the cue ball; rules narrow that.</summary>
    public static void ListTargets() => Shared.CurrentTargetBalls.SetValues([.. Shared.CurrentBalls.Values.Where(static ball => ball.Type != BallType.Cue)]);

    /// <summary>Lets the player shoot, if the match goes on.</summary>
    public static void HandToPlayer()
    {
        Shared.OngoingShot.Value = Shared.CurrentMatchState.Value != MatchState.Ongoing;
        Shared.TurnPrepared.Value = true;
    }

    public void PrepareNewTurn()
    {
        rules.MatchAwardsRule.PrepareTurn();
        rules.TurnConditionalCommandRule.OnTurnStart();
        Shared.TurnsLeftAwardAmount.Value = rules.MatchAwardsRule.CalculateAwardForRemainingShots(rules.TurnRule.RemainingTurns);
        SetOutBalls();
        rules.PocketRule.OnMatchPrepareNewTurn();
        StartTurn();
        rules.FailsCounterRule.OnPrepareTurn();
        rules.PocketRewardsRule.OnTurnStart(Shared.MatchTotalTargetBalls.Value - Shared.PottedTargetBalls.Values.Length);
    }

    /// <summary>Follows <see cref="SetOutBalls"/>, once the balls are seen to be back.</summary>
    public void PrepareRestoredTurn()
    {
        StartTurn();
        rules.PocketRule.PrepareTurns();
        rules.PocketRewardsRule.OnTurnStart(0);
        rules.TurnConditionalCommandRule.OnTurnStart();
    }

    /// <summary>Brings the balls that are due and finds those that count. Without any, the match is won.</summary>
    public void SetOutBalls()
    {
        rules.SpawnerRule.SpawnBalls();
        ListTargets();
        rules.TargetBallsRule.PrepareTurn();
        rules.SequenceRule.OnPrepareTurn();
    }

    private void StartTurn()
    {
        foreach (ScoreShotRule rule in rules.ScoreShotRules) rule.OnPrepareTurn();
        rules.TurnRule.StartTurn();
    }
}
