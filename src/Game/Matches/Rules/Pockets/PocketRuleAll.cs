namespace Game.Matches.Rules.Pockets;

/// <summary>Every pocket counts.</summary>
public sealed class PocketRuleAll : PocketRuleBase;
