using System.Numerics;
using Game.Audio;
using Game.Levels;
using Game.Localization;
using Game.Physics;

namespace Game.Matches.Rules.Potting;

/// <summary>Puts balls back where the match began with them, and tells the player why. The cue ball always comes back.</summary>
public abstract class RespotRuleTargets : RespotRuleBase
{
    [Field(Optional = true)] private AudioEvent foulAudioEvent;
    [Field(Optional = true)] private SceneObject footnoteNotificationTemplate;

    private string reason;

    public sealed override bool ShouldRespotBall(Ball ball)
    {
        if (ball.Type is BallType.Cue or BallType.Virtual) return ball.Type == BallType.Cue;
        bool isTarget = Shared.CurrentTargetBalls.Contains(ball);
        if (!ShouldRespotBall(ball.PocketOwner, isTarget, Shared.CurrentBallSequence.Contains(ball))) return false;
        reason = isTarget
            ? LocalizationKeys.FOOTNOTE_WRONG_POCKET.Localize()
            : LocalizationKeys.FOOTNOTE_TOO_EARLY.FormatLocalized(Shared.CurrentTargetBalls.Values[0].Number);
        return true;
    }

    public sealed override void RespotBall(Ball ball, Table table)
    {
        if (ball.IsInPlay()) return; // another rule was faster
        if (foulAudioEvent != null) foulAudioEvent.Trigger(1);
        if (footnoteNotificationTemplate != null) Footnote.Say(footnoteNotificationTemplate, reason);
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
        !RulesDatabase.IsSequenceRuleOn(level.SequenceRule) && !RulesDatabase.IsPocketRuleOn(level.PocketRule) && RulesDatabase.IsTargetRuleOn(level.TargetBallsRule);

    protected override bool ShouldRespotBall(Pocket pocket, bool isTarget, bool isInSequence) => false;
}

/// <summary>In levels with an order: a ball that came too early returns.</summary>
public sealed class RespotBallsInSequence : RespotRuleTargets
{
    public override bool IsActive(RulesetIndexer level) =>
        RulesDatabase.IsSequenceRuleOn(level.SequenceRule) && !RulesDatabase.IsPocketRuleOn(level.PocketRule) && !RulesDatabase.IsTargetRuleOn(level.TargetBallsRule);

    protected override bool ShouldRespotBall(Pocket pocket, bool isTarget, bool isInSequence) => isInSequence && !isTarget;
}

/// <summary>In levels with an order and a pocket that counts: only the right ball in the right pocket stays down.</summary>
public sealed class RespotAllButTargetsInTargetPockets : RespotRuleTargets
{
    public override bool IsActive(RulesetIndexer level) =>
        RulesDatabase.IsSequenceRuleOn(level.SequenceRule) && RulesDatabase.IsPocketRuleOn(level.PocketRule) && !RulesDatabase.IsTargetRuleOn(level.TargetBallsRule);

    protected override bool ShouldRespotBall(Pocket pocket, bool isTarget, bool isInSequence) => !isTarget || !IsTargetPocket(pocket);
}

/// <summary>In levels with a pocket that counts: a target in another pocket returns.</summary>
public sealed class RespotTargetBallsInNonTargetPocket : RespotRuleTargets
{
    public override bool IsActive(RulesetIndexer level) =>
        !RulesDatabase.IsSequenceRuleOn(level.SequenceRule) && RulesDatabase.IsPocketRuleOn(level.PocketRule);

    protected override bool ShouldRespotBall(Pocket pocket, bool isTarget, bool isInSequence) => isTarget && !IsTargetPocket(pocket);
}
