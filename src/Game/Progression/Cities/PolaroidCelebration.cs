using System.Numerics;
using Engine.Animation;
using Engine.Interface;
using Game.UI.Flights;

namespace Game.Progression.Cities;

/// <summary>A city's gift is collected: the polaroid flashes, coins fly, and a tick is stamped on it. Nothing can be pressed meanwhile.</summary>
public sealed class PolaroidCelebration : Behaviour
{
    private const float SecondsBetweenExplosions = 0.025f, ExplosionSeconds = 2, SecondsAfter = 0.5f, SwingDecay = 1;

    [Field] private PolaroidSwing container;
    [Field] private CanvasGroup fullGlow, checkmarkIcon;
    /// <summary>The stars below the picture.</summary>
    [Field] private CanvasGroup progressGroup;
    [Field] private SceneObject explosionVFXPrefab;
    // These two are the album's, which all its polaroids share.
    [Field(Optional = true)] private SceneObject inputBlocker;
    [Field(Optional = true)] private ItemsMoveWithEmphasisAnimation moveWithEmphasisAnimation;
    [Field] private float polaroidScale = 1.2f, polaroidScaleDuration = 0.4f;
    [Field] private float checkmarkScale = 1.5f, checkmarkScaleDuration = 0.4f;
    [Field] private float iconDisplacement = 10, iconDisplacementDuration = 0.3f;
    /// <summary>Seconds between the flash and the tick.</summary>
    [Field] private float interval = 1.5f;
    [Field] private int coinsAmount = 8;

    public void Play(Action onDone)
    {
        inputBlocker.SetActive(true);
        AnimateCoins();

        UIRect progress = progressGroup.UIRect;
        Vector2 rest = progress.AnchoredPosition;
        progress.AnchoredPosition -= new Vector2(0, iconDisplacement);
        container.Transform.LocalScale = new(polaroidScale);
        checkmarkIcon.Transform.LocalScale = new(checkmarkScale);
        checkmarkIcon.Alpha = progressGroup.Alpha = 0;
        fullGlow.Alpha = 1;

        new Sequence()
            .Append(container.Transform.ScaleTo(1, polaroidScaleDuration).WithEase(Ease.QuadIn))
            .Join(fullGlow.FadeTo(0, polaroidScaleDuration * 1.1f))
            .Wait(interval)
            .Call(() => SpawnExplosionVFX(checkmarkIcon.Transform, checkmarkScaleDuration / 2))
            .Append(checkmarkIcon.Transform.ScaleTo(1, checkmarkScaleDuration).WithEase(Ease.QuintIn))
            .Join(checkmarkIcon.FadeTo(1, checkmarkScaleDuration / 2))
            .Call(() => container.Play(SwingDecay))
            .Append(progress.SlideTo(rest, iconDisplacementDuration))
            .Join(progressGroup.FadeTo(1, iconDisplacementDuration))
            .Wait(SecondsAfter)
            .Call(() => inputBlocker.SetActive(false))
            .OnComplete(onDone);
    }

    private void AnimateCoins()
    {
        moveWithEmphasisAnimation.StartPosition.Position = progressGroup.Transform.Position;
        moveWithEmphasisAnimation.StartAnimation(coinsAmount);
        for (int i = 0; i < coinsAmount; i++)
            SpawnExplosionVFX(moveWithEmphasisAnimation.EndPosition, interval * 0.8f + i * SecondsBetweenExplosions);
    }

    private void SpawnExplosionVFX(Transform parent, float delay) => Tween.Call(delay, () =>
    {
        SceneObject explosion = Instantiate(explosionVFXPrefab, parent);
        Tween.Call(ExplosionSeconds, () => Destroy(explosion)).OwnedBy(explosion);
    }).OwnedBy(this);
}
