using Engine.Interface;
using Game.Localization;
using Game.Matches;

namespace Game.Tutorial.Popups;

/// <summary>Says how many balls the level asks for, and in how many turns. However it closes, that counts as taught.</summary>
public sealed class FTUEHighlightObjectives : FTUEPopup
{
    [Field] private Label step1Label;
    [Field] private Label step2Label;

    private static MatchVariables Shared => MatchVariables.Instance;

    public override void ClosePopup() => CloseAndComplete();

    protected override void Initialize()
    {
        base.Initialize();
        LocalizationKeys.FTUE_OBJECTIVES_POT_X.Setup(step1Label, static () => Shared.MatchTotalTargetBalls.Value);
        LocalizationKeys.FTUE_OBJECTIVES_X_SHOTS.Setup(step2Label, static () => Shared.CurrentRuleset.Value.TurnRule.RemainingTurns);
    }
}
