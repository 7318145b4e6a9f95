/*
 * The gate's opening runs through its animator: PlayUnlock fires a trigger, the clip calls back
 * when the doors are open, and only then does IsOpen turn true, which CityPrizeController polls
 * before its routine goes on.
 */
using Engine.Animation;
using Engine.Interface;
using Game.Audio;
using Game.Localization;
using Game.UI.Motion;
using Game.Variables;

namespace Game.Map.Cities;

/// <summary>The shut gate of a city that the player has not reached.</summary>
public sealed class CityLock : Behaviour
{
    [Field] private Animator animator;
    [Field] private Label cityName;
    [Field] private CameraVariable mainCamera;
    [Field] private FloatVariable animationSkippingSpeed;
    [Field] private AudioEvent unlockSound;

    private readonly LocalizedKey welcome = new(LocalizationKeys.CITYUNLOCK_UNLOCK.Key);

    public bool IsOpen { get; private set; }

    /// <summary>
    /// The city's name is looked up inside the provider, so a change of language translates both
    /// the welcome and the name put into it.
    /// </summary>
    public void SetCityName(string key) => welcome.Setup(cityName, () => LocalizationService.GetLocalizedText(key));

    public void PlayUnlock()
    {
        animator.SetTrigger("Unlock");
        unlockSound.Trigger(1);
    }

    public void SkipUnlockAnimation() => animator.Speed = animationSkippingSpeed.Value;

    /// <summary>Its clip calls this when the doors are open.</summary>
    public void UnlockAnimationEnding()
    {
        IsOpen = true;
        mainCamera.Value.GetComponent<CameraShake>().Shake();
    }

    /// <summary>
    /// Ends the binding, whose handler would otherwise stay on the static language event.
    /// </summary>
    protected override void Teardown() => welcome.SetTextComponent(null);
}
