/*
 * Clears the chosen pocket at each turn's preparation and keeps the inherited answer that every
 * pocket is a target.
 */
namespace Game.Matches.Rules.Pockets;

/// <summary>Every pocket counts.</summary>
public sealed class PocketRuleAll : PocketRuleBase
{
    public override void OnMatchPrepareNewTurn() => GameplayService.Instance.TargetPocket.ClearCachedVariables();
}
