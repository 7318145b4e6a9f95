/*
 * Builds one reusable sequence in Initialize, in which the button grows while it shakes, then
 * shines and bounces back to its starting size. The sequence is paused until Animate restarts it,
 * and Teardown kills it.
 */
using System.Numerics;
using Engine.Animation;
using Game.UI.Images;

namespace Game.UI.Buttons;

/// <summary>Has a button swell, shake itself and shine to be noticed.</summary>
public sealed class ButtonWiggleAnimation : Behaviour
{
    private const float SettleSeconds = 0.5f;

    [Field] private float rotationAngle = 10;
    [Field] private float rotationDuration = 0.2f;
    [Field] private int rotations = 3;
    [Field] private float scaleValue = 1.5f;
    [Field(Optional = true)] private KVShinyMaterialManipulator shinyMaterialAnimator;

    private Sequence animationSequence;
    private Quaternion startRotation;
    private Vector3 startScale;

    /// <summary>Plays from the beginning, also when it is still playing.</summary>
    public void Animate()
    {
        animationSequence.Restart();
        // The turns are relative, so the rotation is put back to the one they are meant to start
        // from.
        Transform.LocalRotation = startRotation;
        Transform.LocalScale = Vector3.One;
    }

    protected override void Initialize()
    {
        startRotation = Transform.LocalRotation;
        startScale = Transform.LocalScale;
        // With the defaults the growth takes 0.2 * 3 = 0.6 seconds and the shake beside it 0.2 + 3
        // * 0.4 + 0.4 = 1.8, so the shake decides when the shine comes.
        animationSequence = new Sequence()
            .Append(Transform.ScaleTo(startScale * scaleValue, rotationDuration * rotations).WithEase(Ease.SineIn))
            .Join(Shake())
            .Call(Shine)
            .Append(Transform.ScaleTo(startScale, SettleSeconds).WithEase(Ease.BounceOut))
            .Kept();
        animationSequence.Pause();
    }

    protected override void Teardown() => animationSequence.Kill();

    private void Shine()
    {
        if (shinyMaterialAnimator != null) shinyMaterialAnimator.Animate();
    }

    /// <summary>Swings out, from side to side, and back to where it began.</summary>
    private Sequence Shake()
    {
        // The turns add up to zero for any count. With 10 degrees and 3 rotations the button
        // stands at 10, -10, 10, -10, and side has become 1, so the last turn of +10 ends at 0.
        Sequence shake = new Sequence().Append(Turn(rotationAngle, rotationDuration));
        float side = -1;
        for (int i = 0; i < rotations; i++, side = -side) shake.Append(Turn(2 * side * rotationAngle, 2 * rotationDuration));
        return shake.Append(Turn(side * rotationAngle, 2 * rotationDuration));
    }

    private ValueTween Turn(float degrees, float seconds) => Transform.RotateBy(degrees, seconds).WithEase(Ease.CubicInOut);
}
