/*
 * Gives callers one way to start a movement and hear of its end: Animate starts it, and the
 * subclass raises the event through DispatchOnAnimationComplete. SimpleAnimation does so after the
 * clip's length has passed.
 */
using System.Collections;
using Engine.Animation;

namespace Game.UI.Motion;

/// <summary>Something that moves when it is told to, and tells when it is done.</summary>
public abstract class Animatable : Behaviour
{
    public event Action OnAnimationComplete;

    public abstract void Animate();

    protected void DispatchOnAnimationComplete() => Guard.CallEach(OnAnimationComplete);
}

/// <summary>Plays a clip once.</summary>
public sealed class SimpleAnimation : Animatable
{
    [Field(Optional = true)] private ClipPlayer animationClip;
    [Field] private bool destroyAfterComplete = true;

    public override void Animate()
    {
        if (animationClip == null)
        {
            // Raised before Animate returns, so a listener must subscribe before calling it.
            DispatchOnAnimationComplete();
            return;
        }
        StartRoutine(WaitForEnd());
        animationClip.Play();
    }

    private IEnumerator WaitForEnd()
    {
        yield return new WaitSeconds(animationClip.Clip.Length);
        DispatchOnAnimationComplete();
        // Comes after the event, so listeners run before the object is destroyed.
        if (destroyAfterComplete) Destroy(SceneObject);
    }
}
