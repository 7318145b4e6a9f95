/*
 * Keeps the ball counter at potHudPlace in step with the current ruleset, and turns a press on the
 * lamp into a queued table interaction.
 */
using Engine.Drawing;
using Engine.Input;
using Game.Analytics.Events;
using Game.Matches;
using Game.Matches.Rules;

namespace Game.Presentation;

/// <summary>The lamp over the table, with the counter of balls that the level's rules ask for.</summary>
public sealed class GameStats : Behaviour
{
    [Field] private Transform potHudPlace;
    [Field] private TableInteractionImplementation tableInteraction;
    [Field] private TableInteractionStep ballsPottedStep;
    [Field] private TableInteractionStep shotsLeftStep;

    private SceneObject currentPotHud;

    /// <summary>
    /// The half is a whole number: on a screen 1081 wide it is 540, so a press at 540 still takes
    /// the shots step.
    /// </summary>
    public void OnPress() => tableInteraction.QueueWithStep(Input.PointerPosition.X > (int)Screen.Width / 2 ? ballsPottedStep : shotsLeftStep);

    protected override void Initialize() => MatchVariables.Instance.CurrentRuleset.Subscribe(this, ShowCounter);

    private void ShowCounter(Ruleset rules)
    {
        // No ruleset, or one without a template, leaves the counter that is already there.
        if (rules?.HUDRule.PotHUDTemplate == null) return;
        if (currentPotHud != null) Destroy(currentPotHud);
        currentPotHud = Instantiate(rules.HUDRule.PotHUDTemplate, potHudPlace);
    }
}
