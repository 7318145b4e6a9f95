/*
 * Adds nothing to HUDRule, so its template field is all that sets it apart.
 */
namespace Game.Matches.Rules.Presentation;

public sealed class HUDRuleGeneric : HUDRule;
