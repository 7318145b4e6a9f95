/*
 * Runs a hint through a hidden wait, a drop with a fade, and an endless bob. Activation calls
 * Setup, which may also be called again to replay the entrance. The field movement holds whichever
 * tween is running, so that a restart or Deactivate can stop it.
 */
using System.Numerics;
using Engine.Animation;
using Engine.Interface;

namespace Game.UI.Motion;

/// <summary>A hint that drops in and then bobs until it is switched off.</summary>
public sealed class YellowBubble : InterfaceBehaviour
{
    [Field] private float initialDelay = 0.3f;
    [Field] private float entranceDisplacement = 250;
    [Field] private float entranceDuration = 0.5f;
    [Field] private float yoyoDisplacement = 25;
    [Field] private float yoyoDuration = 2;

    private CanvasGroup canvasGroup;
    private Vector2 originAnchoredPosition;
    private Tween movement;

    /// <summary>Drops in again.</summary>
    public void Setup()
    {
        // Null on the first activation.
        movement?.Kill();
        // Hides the bubble during the wait, so its jump to the starting height is not seen.
        canvasGroup.Alpha = 0;
        movement = new Sequence()
            .Wait(initialDelay)
            .Call(() => UIRect.AnchoredPosition = Above(entranceDisplacement))
            .Append(UIRect.SlideTo(originAnchoredPosition, entranceDuration).WithEase(Ease.QuadOut))
            .Join(canvasGroup.FadeTo(1, entranceDuration / 2))
            .Call(Bob);
    }

    protected override void Initialize()
    {
        canvasGroup = GetComponent<CanvasGroup>();
        originAnchoredPosition = UIRect.AnchoredPosition;
    }

    protected override void Activate() => Setup();

    protected override void Deactivate()
    {
        movement.Kill();
        UIRect.AnchoredPosition = originAnchoredPosition;
    }

    /// <summary>
    /// Replaces the finished entrance in movement. The bubble rests for entranceDuration, then
    /// swings between its place and 25 units above it.
    /// </summary>
    private void Bob() =>
        movement = UIRect.SlideTo(Above(yoyoDisplacement), yoyoDuration).WithDelay(entranceDuration)
            .WithEase(Ease.SineInOut).RepeatForever(RepeatMode.BackAndForth);

    private Vector2 Above(float distance) => originAnchoredPosition + new Vector2(0, distance);
}
