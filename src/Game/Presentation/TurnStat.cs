/*
 * Shows the turns left as the current rule counts them, shifted by a shared visual modifier.
 * Changes to the turn, the extra shots, the segmentation shots, the modifier or the ruleset all
 * lead to UpdateLabel, which works the text out afresh from the shared state and ignores the value
 * it was sent. Without a ruleset or turn rule the label stays as it is.
 */
using Engine.Animation;
using Engine.Interface;
using Game.Localization;
using Game.Matches;
using Game.Matches.Rules;

namespace Game.Presentation;

/// <summary>Counts the turns left.</summary>
public sealed class TurnStat : Behaviour
{
    private const string Unlimited = "∞";

    [Field] private Label turnLabel;
    /// <summary>The word below the number.</summary>
    [Field] private LocalizedText unitLabel;

    private static MatchVariables Shared => MatchVariables.Instance;

    public void UpdateLabel()
    {
        if (Shared.CurrentRuleset.Value is not { TurnRule: { } rule }) return;
        // TurnsLeftAnimationManager lowers the modifier as turns fly off: 3 remaining with a
        // modifier of -1 shows 2.
        int turns = rule.RemainingTurns + Shared.VisualShotsModifier.Value;
        string text = rule.HasUnlimitedTurns ? Unlimited : turns.ToString();
        // An unchanged text ends here, so the label pulses only when the player sees a new value.
        if (turnLabel.Text == text) return;
        turnLabel.Text = text;
        unitLabel.LocalizationKey = (text == "1" ? LocalizationKeys.HUD_TURN : LocalizationKeys.HUD_TURNS).Key;
        turnLabel.Transform.LocalScale = new(1.35f);
        turnLabel.Transform.ScaleTo(1, 0.2f);
    }

    protected override void Initialize()
    {
        Shared.CurrentTurn.Subscribe(this, OnChanged);
        Shared.ExtraShots.Subscribe(this, OnChanged);
        Shared.DifficultySegmentationShots.Subscribe(this, OnChanged);
        Shared.VisualShotsModifier.Subscribe(this, OnChanged);
        Shared.CurrentRuleset.Subscribe(this, OnRulesChanged);
    }

    private void OnChanged(int value) => UpdateLabel();
    private void OnRulesChanged(Ruleset rules) => UpdateLabel();
}
