using Game.Levels;
using Game.Physics;

namespace Game.Matches.Rules.Potting;

/// <summary>A potted cue ball costs one more turn, if there is one left.</summary>
public sealed class CueBallPottedDecreaseShotRule : CueBallPottedRule
{
    /// <summary>Shows the loss, and removes itself.</summary>
    [Field] private SceneObject turnDecreasePopupTemplate;

    public override bool IsActive(RulesetIndexer level) => Punishment == TurnPunishment;

    protected override void OnCueBallPotted(Ball cueBall)
    {
        if (Shared.CurrentRuleset.Value.TurnRule.RemainingTurns <= 0) return;
        Shared.CurrentTurn.Value++;
        Instantiate(turnDecreasePopupTemplate);
    }
}
