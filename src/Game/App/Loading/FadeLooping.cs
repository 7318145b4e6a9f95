/*
 * Swings the alpha of the CanvasGroup beside it between minimumIntensity and maximumIntensity
 * while active, and on deactivation puts back the alpha read in Initialize.
 */
using Engine.Animation;
using Engine.Interface;

namespace Game.App.Loading;

/// <summary>Lets what it stands on pulse softly.</summary>
public sealed class FadeLooping : Behaviour
{
    [Field] private float maximumIntensity = 0.4f;
    [Field] private float minimumIntensity = 0.2f;
    [Field] private float duration = 1.5f;

    private CanvasGroup group;
    private float originalAlpha;
    private Tween pulse;

    protected override void Initialize()
    {
        group = GetComponent<CanvasGroup>();
        originalAlpha = group.Alpha;
    }

    protected override void Activate()
    {
        group.Alpha = minimumIntensity;
        pulse = group.FadeTo(maximumIntensity, duration).WithEase(Ease.SineInOut).RepeatForever(RepeatMode.BackAndForth);
    }

    protected override void Deactivate()
    {
        // The tween repeats forever, so it must be killed first or it would go on overwriting the
        // restored alpha.
        pulse.Kill();
        group.Alpha = originalAlpha;
    }
}
