using System.Numerics;
using Game.Audio;
using Game.Levels;
using Game.Physics;

namespace Game.Matches.Rules.Potting;

/// <summary>Puts balls back where the match began with them. The cue ball always comes back.</summary>
public abstract class RespotRuleTargets : RespotRuleBase
{
    [Field(Optional = true)] private AudioEvent foulAudioEvent;

    public sealed override bool ShouldRespotBall(Ball ball)
    {
        if (!ball.IsObjectBall) return ball.Type == BallType.Cue;
        return ShouldRespotBall(ball.PocketOwner, Shared.CurrentTargetBalls.Contains(ball), Shared.CurrentBallSequence.Contains(ball));
    }

    public sealed override void RespotBall(Ball ball, Table table)
    {
        if (ball.IsInPlay()) return; // another rule was faster
        foulAudioEvent.Trigger(1);
        table.RespotBall(ball, ball.InitialPosition.AsVector2(), RespotRule.FindBestFit);
        ball.ResetRotation(); // its number faces the player again
        ball.GetComponent<BallSpawner>().Appear();
    }

    protected abstract bool ShouldRespotBall(Pocket pocket, bool isTarget, bool isInSequence);

    protected static bool IsTargetPocket(Pocket pocket) => GameplayService.Instance.TargetPocket.IsTargetPocket(pocket);
}

/// <summary>Whatever drops stays down.</summary>
public sealed class RespotRuleNone : RespotRuleTargets
{
    public override bool IsActive(RulesetIndexer level) =>
        !RulesDatabase.IsSequenceRuleOn(level.SequenceRule) && !RulesDatabase.IsPocketRuleOn(level.PocketRule)
            && RulesDatabase.IsTargetRuleOn(level.TargetBallsRule);

    protected override bool ShouldRespotBall(Pocket pocket, bool isTarget, bool isInSequence) => false;
}

/// <summary>In levels with an order: a ball that came too early returns.</summary>
public sealed class RespotBallsInSequence : RespotRuleTargets
{
    public override bool IsActive(RulesetIndexer level) =>
        RulesDatabase.IsSequenceRuleOn(level.SequenceRule) && !RulesDatabase.IsPocketRuleOn(level.PocketRule)
            && !RulesDatabase.IsTargetRuleOn(level.TargetBallsRule);

    protected override bool ShouldRespotBall(Pocket pocket, bool isTarget, bool isInSequence) => isInSequence && !isTarget;
}

/// <summary>In levels with an order and a pocket that counts: only the right ball in the right pocket stays down.</summary>
public sealed class RespotAllButTargetsInTargetPockets : RespotRuleTargets
{
    public override bool IsActive(RulesetIndexer level) =>
        RulesDatabase.IsSequenceRuleOn(level.SequenceRule) && RulesDatabase.IsPocketRuleOn(level.PocketRule)
            && !RulesDatabase.IsTargetRuleOn(level.TargetBallsRule);

    protected override bool ShouldRespotBall(Pocket pocket, bool isTarget, bool isInSequence) => !isTarget || !IsTargetPocket(pocket);
}

/// <summary>In levels with a pocket that counts: a target in another pocket returns.</summary>
public sealed class RespotTargetBallsInNonTargetPocket : RespotRuleTargets
{
    public override bool IsActive(RulesetIndexer level) =>
        !RulesDatabase.IsSequenceRuleOn(level.SequenceRule) && RulesDatabase.IsPocketRuleOn(level.PocketRule);

    protected override bool ShouldRespotBall(Pocket pocket, bool isTarget, bool isInSequence) => isTarget && !IsTargetPocket(pocket);
}
