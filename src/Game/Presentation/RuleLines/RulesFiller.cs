/*
 * Builds the list of rules from the match's ruleset, one line for each rule that has a
 * description. Begin fills it once and again at each change of language, always from scratch.
 */
using Engine.Interface;
using Game.Localization;
using Game.Matches;
using Game.Matches.Rules;
using Game.UI.Lists;

namespace Game.Presentation.RuleLines;

/// <summary>Lists the rules of the running match, in the player's language.</summary>
public sealed class RulesFiller : Behaviour
{
    [Field] private VerticalScrollList scrollList;
    [Field] private RulePopupNode nodeTemplate;

    private static Ruleset Rules => MatchVariables.Instance.CurrentRuleset.Value;

    public void FillRules()
    {
        scrollList.Clear(destroyObjects: true);
        // The order here is the order of the lines on screen.
        foreach (RuleBase rule in (RuleBase[])[Rules.TargetBallsRule, Rules.SequenceRule, Rules.PocketRule, Rules.SpawnerRule])
        {
            if (string.IsNullOrEmpty(rule.Description)) continue;
            RulePopupNode line = Instantiate(nodeTemplate, scrollList.Transform);
            line.SetLabelText(rule.Description);
            scrollList.AddObject(line.UIRect);
        }
    }

    protected override void Begin()
    {
        // Without a ruleset it does not subscribe either, so a change of language cannot reach
        // FillRules and its null rules.
        if (Rules == null) return;
        LocalizationService.LanguageUpdated += OnLanguageUpdated;
        // The event is static and would otherwise keep calling this object after its end.
        Life.AtEnd(() => LocalizationService.LanguageUpdated -= OnLanguageUpdated);
        FillRules();
    }

    private void OnLanguageUpdated(string language) => FillRules();
}

/// <summary>A line in the list of a running match's rules.</summary>
public sealed class RulePopupNode : InterfaceBehaviour
{
    [Field] private Label label;

    public void SetLabelText(string text) => label.Text = text;
}
