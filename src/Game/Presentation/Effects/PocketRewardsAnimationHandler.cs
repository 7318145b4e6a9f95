using System.Numerics;
using Engine.Animation;
using Game.Matches;
using Game.Matches.Rules.Rewards;
using Game.UI.Motion;
using Game.Variables;
using Game.Variables.Commands;

namespace Game.Presentation.Effects;

/// <summary>A reward at a pocket. While it leaves, the next turn waits.</summary>
public abstract class PocketRewardsAnimationHandler : Behaviour, IPocketRewardVisual
{
    [Field] private Animator animator;

    protected static BoolVariable IsRunning => MatchVariables.Instance.PocketRewardAnimationRunning;

    /// <summary>Whether something else goes on after it, and lets the turn begin.</summary>
    protected bool ShouldWaitOtherAnimation { get; set; }
    protected Animator Animator => animator;

    public void PlayCollectSuccessAnimation() => animator.SetTrigger("CollectSuccess");
    public void PlayFailToCollectAnimation() => Hide("CollectFail");
    public abstract void PlayRewardAnimation(Vector3 endPosition);

    protected void PlayHideAnimation() => Hide("Hide");

    /// <summary>A clip that the animator lacks takes no time.</summary>
    protected void FinishAfter(string clip) => Tween.Call(animator.LengthOf(clip), FinishAnimationAndDelete).OwnedBy(this);

    private void Hide(string trigger)
    {
        animator.SetTrigger(trigger);
        IsRunning.Value = true;
        FinishAfter("Pocket Reward Animation Hide Reward");
    }

    private void FinishAnimationAndDelete()
    {
        if (!ShouldWaitOtherAnimation) IsRunning.Value = false;
        Destroy(SceneObject);
    }
}

/// <summary>A reward that flies to where it is used.</summary>
public sealed class BezierPocketRewardsAnimationHandler : PocketRewardsAnimationHandler
{
    [Field] private float animationTime = 1;
    [Field] private float maximumOffset = 20;
    [Field] private Curve animationTween;

    public override void PlayRewardAnimation(Vector3 endPosition)
    {
        Animator.SetTrigger("MoveToItem");
        IsRunning.Value = true;
        Vector3 start = Transform.Position;
        BezierControlPoints controls = BezierHelper.GetSidewaysControlPointsPositions(start, endPosition, maximumOffset);
        Tween.Value(0, 1, animationTime, share => Transform.Position = new(BezierHelper.GetPositionInBezier(start, controls, endPosition, share), 0))
            .WithEase(animationTween).OwnedBy(this).OnComplete(Arrive);
    }

    private void Arrive()
    {
        Animator.SetTrigger("ArriveInItem");
        FinishAfter("Pocket Reward Animation Arrive Item");
    }
}

/// <summary>A reward that belongs in a counter on the screen: it vanishes, and has its pictures fly there.</summary>
public sealed class ExtraShotPocketRewardsAnimationHandler : PocketRewardsAnimationHandler
{
    [Field] private ScriptableEvent extraShotAnimationEvent;

    public override void PlayRewardAnimation(Vector3 endPosition)
    {
        ShouldWaitOtherAnimation = true;
        PlayHideAnimation();
        extraShotAnimationEvent.Trigger();
    }
}
