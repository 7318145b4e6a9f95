using Game.Matches;
using Game.Matches.Rules;
using Game.Physics;

namespace Game.Presentation;

/// <summary>Marks the balls that count while a turn waits for its shot. Where every ball counts, none is marked.</summary>
public sealed class BallHighlightSystem : Behaviour
{
    private static MatchVariables Shared => MatchVariables.Instance;

    protected override void Initialize() => Shared.TurnPrepared.Subscribe(this, OnTurnPrepared);

    private static void OnTurnPrepared(bool isPrepared)
    {
        if (Shared.CurrentRuleset.Value is not { RulesIndex: { } level }) return;
        if (!RulesDatabase.IsSequenceRuleOn(level.SequenceRule) && !RulesDatabase.IsTargetRuleOn(level.TargetBallsRule)) return;
        foreach (Ball ball in Shared.CurrentTargetBalls.Values)
        {
            if (!isPrepared) ball.DeactivateHighlight();
            else if (ball.SceneObject.IsActiveInHierarchy) ball.ActivateHighlight(0);
        }
    }
}
