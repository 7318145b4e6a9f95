/*
 * Swaps the match's rules content for rules that only write down their hooks, then plays a start,
 * two pots and a win. After each step it compares the names written down with a literal string.
 * RecordingRules.Take empties the list, so each comparison covers only what happened since the one
 * before, and the steps can't be reordered or left out.
 */
using Engine.Scenes;
using Game.Matches;
using Xunit;
using static Game.Tests.Matches.PlayedMatch;

namespace Game.Tests.Matches;

/// <summary>Each rule reads what the rules before it left: another order is another game.</summary>
public class HookOrderTests
{
    /// <summary>
    /// The hooks that open a turn. They end both the match start and each shot here, because
    /// PlayedMatch waits for the next prepared turn before it returns.
    /// </summary>
    private const string Turn =
        "Awards.PrepareTurn Commands.OnTurnStart Awards.CalculateAwardForRemainingShots Spawns.SpawnBalls Targets.PrepareTurn Sequence.OnPrepareTurn "
        + "Pockets.OnMatchPrepareNewTurn Score.OnPrepareTurn Turns.StartTurn Fails.OnPrepareTurn Rewards.OnTurnStart Commands.ResetCommands";

    [Fact]
    public void TheMatchCallsItsRulesInABindingOrder()
    {
        using PlayedMatch match = new("FirstLight", ("assets/match/rules.json", RecordingRules.Content));
        Assert.Equal(
            "Spawns.PrepareSpawns Sequence.SetupSequence Targets.SetupTargets Turns.PrepareTurns Awards.PrepareTurns Commands.OnMatchStart "
            + "Score.OnMatchStart Potted.OnMatchStart Consumables.Setup Rewards.OnMatchStart Fails.OnMatchStart Segments.OnMatchStart " + Turn,
            RecordingRules.Take());

        // A ball that stays potted.
        match.Pot(Ball("Ball1"));
        // Respot answers false for ball number 1, so Visuals, Sequence and Pockets hear of the
        // ball as well.
        Assert.Equal(
            "Turns.OnShotTaken Score.OnBallBallCollision "
            + "Score.OnBallPocket Potted.OnBallPotted Rewards.OnBallPocketed Respot.ShouldRespotBall "
            + "Visuals.OnBallPocket Sequence.OnBallPotted Pockets.OnBallPotted "
            + "Score.OnShotEnd Potted.EndTurn Rewards.OnTurnEnd Commands.OnTurnEnd Accuracy.HandleShotResults Turns.OnShotResolved " + Turn,
            RecordingRules.Take());
        Assert.Equal("Ball1", Assert.Single(Shared.PottedTargetBalls.Values).Name);
        Assert.False(Shared.DidFailShot.Value);

        // A ball that comes back never counts.
        match.Pot(Ball("Ball2"));
        // Respot answers true for this ball, so those three hooks are missing, and
        // Respot.RespotBall follows once the turn-end hooks have run.
        Assert.Equal(
            "Turns.OnShotTaken Score.OnBallBallCollision Score.OnBallPocket Potted.OnBallPotted Rewards.OnBallPocketed Respot.ShouldRespotBall "
            + "Score.OnShotEnd Potted.EndTurn Rewards.OnTurnEnd Commands.OnTurnEnd Respot.RespotBall Accuracy.HandleShotResults Turns.OnShotResolved " + Turn,
            RecordingRules.Take());
        // The one entry is Ball1 from the shot before.
        Assert.Single(Shared.PottedBalls.Values);
        Assert.True(Shared.DidFailShot.Value);

        // The win is set by hand, since no shot here leads to it.
        Shared.CurrentMatchState.Value = MatchState.Won;
        SceneManager.Load("Map");
        match.Game.Frame();
        Assert.Equal("Awards.OnMatchWin Turns.OnMatchEnd Turns.OnMatchEnd Segments.OnMatchEnd", RecordingRules.Take());
    }
}
