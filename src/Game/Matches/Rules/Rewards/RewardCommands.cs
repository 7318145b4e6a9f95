using Game.Economy;
using Game.States;
using Game.Variables;
using Game.Variables.Commands;

namespace Game.Matches.Rules.Rewards;

/// <summary>Gives a helper from a pocket and uses it at once.</summary>
public class GivePocketRewardCommand : Command
{
    [Field] private WalletProductVariable productVariable;
    [Field] private TransactionContext pocketRewardContext;
    [Field] private Command useConsumableCommand;
    /// <summary>The effect alone, for a turn that is played again: its helper was used up before.</summary>
    [Field] private Command useCommand;

    public override void Execute()
    {
        if (!useCommand.CanExecute) return; // without a turn, the reward waits for one
        if (MatchVariables.Instance.IsRedoTurnActive.Value)
        {
            useCommand.Execute();
            return;
        }
        productVariable.Credit(1, pocketRewardContext);
        BoolVariable canUse = MatchVariables.Instance.CanUseConsumables;
        bool before = canUse.Value;
        canUse.Value = true;
        useConsumableCommand.Execute();
        canUse.Value = before;
    }
}

public sealed class GivePocketRewardPlus1ShotCommand : GivePocketRewardCommand
{
    [Field] private BoolVariable awardPocketRewardsPlus1Shot;

    public override void Execute()
    {
        base.Execute();
        awardPocketRewardsPlus1Shot.Value = false;
    }
}

/// <summary>Adds the turn that a reward promised. It is given, not bought: an undo takes it back, and at a win it is worth a full turn.</summary>
public sealed class Plus1ShotCommand : Command
{
    public override void Execute()
    {
        MatchVariables.Instance.PocketRewardGivingExtraShot.Value = false;
        MatchVariables.Instance.DifficultySegmentationShots.Value++;
    }
}

/// <summary>Adds a turn, and lets a match go on that had run out of them.</summary>
public sealed class GiveExtraTurnCommand : Command
{
    public override void Execute()
    {
        MatchVariables shared = MatchVariables.Instance;
        shared.ExtraShots.Value++;
        if (shared.CurrentMatchState.Value != MatchState.LossOutOfTurns) return;
        if (StateIdentifiers.OutOfTurnsState.IsOpen) StateIdentifiers.OutOfTurnsState.Exit();
        shared.CurrentMatchState.Value = MatchState.Ongoing;
    }
}

public sealed class GiveExtraShotsCommand : Command
{
    [Field] private ScriptableEvent onBuyExtraTurnsSuccess;

    public override bool CanExecute => MatchVariables.Instance.IsOutOfTurns;

    public override void Execute() => onBuyExtraTurnsSuccess.Trigger();
}

/// <summary>The cue ball stays where it was moved to when a turn is played again.</summary>
public sealed class RedoMoveCueBallPocketRewardCommand : Command
{
    public override void Execute() => Log.Info("RedoMoveCueBallPocketRewardCommand -> Execute");
}
