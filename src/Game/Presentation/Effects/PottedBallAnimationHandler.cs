using Game.UI.Motion;

namespace Game.Presentation.Effects;

/// <summary>Plays all that happens at the pocket of a potted ball, and goes when the last of it has ended.</summary>
public sealed class PottedBallAnimationHandler : Animatable
{
    [Field] private Animatable[] animations = [];
    [Field] private bool destroyAfterComplete = true;

    private int animationsRunningCounter;

    public override void Animate()
    {
        animationsRunningCounter = animations.Length;
        foreach (Animatable animation in animations)
        {
            animation.OnAnimationComplete += OnOneComplete;
            animation.Animate();
        }
    }

    private void OnOneComplete()
    {
        if (--animationsRunningCounter > 0 || !destroyAfterComplete) return;
        DispatchOnAnimationComplete();
        Destroy(SceneObject);
    }
}
