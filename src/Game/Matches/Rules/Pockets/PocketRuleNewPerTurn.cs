namespace Game.Matches.Rules.Pockets;

/// <summary>Each turn has its own target pocket.</summary>
public sealed class PocketRuleNewPerTurn : PocketRuleConvenientPocket
{
    public override void OnMatchPrepareNewTurn()
    {
        TargetPocket.ClearCachedVariables();
        base.OnMatchPrepareNewTurn();
    }
}
