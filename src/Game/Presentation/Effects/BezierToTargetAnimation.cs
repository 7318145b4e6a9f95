/*
 * Moves an object along a Bezier curve by tweening a share from 0 to 1 and placing the object at
 * that share. Animate notes the start, HeadFor works out the end and the control points, and
 * UpdatePosition sets each place until OnBezierCompleted reports the end. The star version starts
 * from a table position turned into screen coordinates, aims anew at every step and delays its
 * report.
 */
using System.Numerics;
using Engine.Animation;
using Engine.Drawing;
using Engine.Interface;
using Game.UI.Motion;
using Game.Variables;

namespace Game.Presentation.Effects;

/// <summary>Flies to a target on a curve.</summary>
public class BezierToTargetAnimation : Animatable
{
    [Field] private TransformVariable targetTransform;
    [Field] private float animationTime = 1;
    [Field] private float animationDelay;
    [Field] private float maximumOffset = 20;
    [Field] private Curve animationTween;

    private Vector3 startPosition, endPosition;
    private BezierControlPoints controlPoints;

    protected Transform Target => targetTransform.Value;

    public override void Animate()
    {
        // Without a target nothing starts, and no completion is reported either.
        if (Target != null) Animate(Target.Position);
    }

    public void Animate(Vector3 targetPosition)
    {
        // Taken before the delay runs, so moving the object while it waits doesn't shift the
        // curve.
        startPosition = Transform.Position;
        HeadFor(targetPosition);
        Tween.Value(0, 1, animationTime, UpdatePosition).WithDelay(animationDelay).WithEase(animationTween).OwnedBy(this).OnComplete(OnBezierCompleted);
    }

    protected void HeadFor(Vector3 place)
    {
        // The end takes the start's depth, so a target at another depth doesn't bend the path.
        endPosition = place with { Z = startPosition.Z };
        controlPoints = BezierHelper.GetControlPointsPositions(startPosition, endPosition, maximumOffset);
    }

    protected virtual void UpdatePosition(float value) =>
        Transform.Position = new(BezierHelper.GetPositionInBezier(startPosition, controlPoints, endPosition, value), 0);

    protected virtual void OnBezierCompleted() => DispatchOnAnimationComplete();
}

/// <summary>A star that flies over the screen from a place on the table into the meter, wherever that moves.</summary>
public sealed class StarToStarMeterBezierAnimation : BezierToTargetAnimation
{
    private const float SecondsAfterArrival = 2;

    /// <summary>Where on the table it sets off.</summary>
    [Field] private Transform origin;
    [Field] private Graphic picture;
    [Field] private bool destroyAfterComplete = true;

    public override void Animate()
    {
        // Must come before the base call, which takes the current position as the start.
        Transform.Position = Camera.Main.WorldToScreen(origin.Position) with { Z = 0 };
        base.Animate();
    }

    protected override void UpdatePosition(float value)
    {
        // Redraws the curve from the same start to where the meter is now. If the target is gone,
        // the last curve is flown to its end.
        if (Target != null) HeadFor(Target.Position);
        base.UpdatePosition(value);
    }

    /// <summary>
    /// Doesn't call the base, which would report completion at once; Finish does so after the
    /// pause.
    /// </summary>
    protected override void OnBezierCompleted()
    {
        picture.FadeTo(0, 0.1f);
        // Unscaled time lets the wait end even while the game's time is slowed or stopped.
        Tween.Call(SecondsAfterArrival, Finish).Unscaled().OwnedBy(this);
    }

    private void Finish()
    {
        DispatchOnAnimationComplete();
        // Listeners are told first, while the object still exists.
        if (destroyAfterComplete) Destroy(SceneObject);
    }
}
