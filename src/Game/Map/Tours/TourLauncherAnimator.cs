using System.Collections;
using Engine.Animation;
using Game.Audio;

namespace Game.Map.Tours;

/// <summary>Lets a tour's button drive off and come back. Its clips tell it how far they are.</summary>
public sealed class TourLauncherAnimator : Behaviour
{
    [Field] private Animator animator;
    [Field] private AudioEvent unlockEvent;

    private bool isAwaited;

    public Animator Animator => animator;

    /// <summary>Steps of a routine that end when it is halfway gone.</summary>
    public IEnumerator PlayLaunchTour() => Play("Launch Next Tour");

    /// <summary>Steps of a routine that end when it is back.</summary>
    public IEnumerator PlayReenter() => Play("Reenter");

    public void OnLaunchTourAnimationMidPoint() => isAwaited = false;

    public void OnReenterFinished() => isAwaited = false;

    public void PlayUnlockSound() => unlockEvent.Trigger(1);

    private IEnumerator Play(string state)
    {
        animator.Play(state);
        isAwaited = true;
        while (isAwaited && IsActiveAndEnabled) yield return null;
    }
}
