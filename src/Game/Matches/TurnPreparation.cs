using Game.Matches.Rules;
using Game.Physics;

namespace Game.Matches;

/// <summary>
/// What the rules do before a turn, a new one or one that an undo has brought back; the order of the calls is binding.
/// It alone says whether a turn waits or a shot runs.
/// </summary>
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

    public static void TakeFromPlayer() => Shared.TurnPrepared.Value = false;

    public static void BeginShot()
    {
        Shared.OngoingShot.Value = true;
        TakeFromPlayer();
    }

    /// <summary>The shot is as if it had never been taken.</summary>
    public void RestoreBalls()
    {
        Shared.OngoingShot.Value = false;
        SetOutBalls();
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
        OfferPocketReward();
    }

    /// <summary>Follows <see cref="RestoreBalls"/>, once the balls are seen to be back.</summary>
    public void PrepareRestoredTurn()
    {
        StartTurn();
        rules.PocketRule.PrepareTurns();
        OfferPocketReward();
        rules.TurnConditionalCommandRule.OnTurnStart();
    }

    /// <summary>Brings the balls that are due and finds those that count. Without any, the match is won.</summary>
    private void SetOutBalls()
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

    private void OfferPocketReward() =>
        rules.PocketRewardsRule.OnTurnStart(Shared.MatchTotalTargetBalls.Value - Shared.PottedTargetBalls.Values.Length);
}
