/*
 * Swings an element around its authored place while it is active. Initialize stores that place,
 * Activate starts an endless tween from it, and Deactivate returns there.
 */
using System.Numerics;
using Engine.Animation;
using Engine.Interface;

namespace Game.UI.Motion;

/// <summary>Lets an element bob up and down.</summary>
public sealed class VerticalSinWaveLooping : InterfaceBehaviour
{
    [Field] private float displacementAmount = 10;
    /// <summary>Seconds of each way.</summary>
    [Field] private float displacementDuration = 1.5f;

    private Vector2 originalAnchoredPosition;
    private Tween bobbing;

    protected override void Initialize() => originalAnchoredPosition = UIRect.AnchoredPosition;

    protected override void Activate()
    {
        // Starts at the lowest point, so with 10 each way covers 20 units, from -10 to +10.
        UIRect.AnchoredPosition = originalAnchoredPosition - new Vector2(0, displacementAmount);
        bobbing = UIRect.SlideToY(originalAnchoredPosition.Y + displacementAmount, displacementDuration)
            .WithEase(Ease.SineInOut).RepeatForever(RepeatMode.BackAndForth);
    }

    protected override void Deactivate()
    {
        // The tween never ends by itself and would otherwise keep moving the element.
        bobbing.Kill();
        UIRect.AnchoredPosition = originalAnchoredPosition;
    }
}
