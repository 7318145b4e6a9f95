/*
 * Drives the animator through two flags, of which at most one is true. Activate waits out its
 * delay on a routine of the ball and then turns to pulsing; Steady and Deactivate stop that wait,
 * so a late start cannot undo them. Without an animator the flags still change.
 */
using System.Collections;
using Engine.Animation;

namespace Game.Physics;

/// <summary>The mark around a target ball: off, steady or pulsing.</summary>
internal sealed class BallHighlight(Ball ball, Animator animator, float pauseAfterSteady)
{
    private bool isPulsing, isSteady;
    private Routine pending;

    public void Activate(float delay) => pending = ball.StartRoutine(ActivateRoutine(delay));

    public IEnumerator ActivateRoutine(float delay)
    {
        yield return new WaitSeconds(delay);
        if (isPulsing) yield break;

        // From off, the pulse is triggered right after the delay. From steady, the fade-out gets
        // time first: a delay of 1 s and a pause of 0.5 s trigger it after about 1.5 s.
        float pause = 0;
        if (isSteady)
        {
            Reset();
            Play("BallHighlightFadeOut");
            pause = pauseAfterSteady;
        }
        (isPulsing, isSteady) = (true, false);
        ball.StartRoutine(Pulse(pause));
    }

    public void Steady()
    {
        if (isSteady) return;
        ball.StopRoutine(pending);
        (isPulsing, isSteady) = (false, true);
        Play("BallHighlightSteady");
    }

    public void Deactivate()
    {
        if (animator != null) animator.SetTrigger("HighlightFadeOut");
        (isPulsing, isSteady) = (false, false);
        ball.StopRoutine(pending);
    }

    public void Reset() => Play("Idle");

    private IEnumerator Pulse(float pause)
    {
        yield return new WaitSeconds(pause);
        if (animator != null) animator.SetTrigger("Highlight");
    }

    private void Play(string state)
    {
        if (animator != null) animator.Play(state);
    }
}
