/*
 * Commands that put a reward on the target pocket or take it away. Execute of the base command
 * stops with a warning when there is no current match and otherwise calls Place, which selects the
 * handler's award in the rule; the coin variant overrides Place only.
 */
using Game.Matches;
using Game.Matches.Rules.Rewards;
using Game.Variables;
using Game.Variables.Commands;

namespace Game.DebugTools.Commands;

/// <summary>Puts a reward on the target pocket.</summary>
public class ShowPocketRewardsConsumableDebugCommand : Command
{
    [Field] private PocketRewardHandlerBase handler;
    [Field] private PocketRewardsRuleOn pocketRewardsRuleOn;

    public override void Execute()
    {
        if (GameplayService.Instance.CurrentMatch == null) Log.Warning("A pocket reward needs a match.");
        else Place();
    }

    protected virtual void Place() => pocketRewardsRuleOn.DebugSelectAward(handler.AwardId);
}

public sealed class ShowPocketRewardsCoinsDebugCommand : ShowPocketRewardsConsumableDebugCommand
{
    [Field] private float entryFeeCostMultiplier;
    [Field] private IntVariable currentCoinsAward;

    protected override void Place()
    {
        // Set before base.Place, so that the amount is there when the award is selected. The cast
        // cuts off the fraction: a multiplier of 1.5 and an entry cost of 25 give 37.
        currentCoinsAward.Value = (int)(entryFeeCostMultiplier * MatchVariables.Instance.CurrentLevel.Value.CoinEntryCost());
        base.Place();
    }
}

public sealed class RemovePocketRewardCommand : Command
{
    [Field] private PocketRewardsRuleOn pocketRewardsRuleOn;

    public override void Execute() => pocketRewardsRuleOn.DebugRemoveAward();
}
