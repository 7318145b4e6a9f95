namespace Game.Matches.Rules.Potting;

public sealed class RespotRuleNone : RespotRuleBase;
