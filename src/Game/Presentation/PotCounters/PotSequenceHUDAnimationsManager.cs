using System.Numerics;
using Engine.Animation;
using Engine.Interface;
using Game.Physics;

namespace Game.Presentation.PotCounters;

/// <summary>A strip of the next balls. At a pot the first one drops out, and the others move up.</summary>
public sealed class PotSequenceHUDAnimationsManager : Behaviour
{
    [Field] private HUDBallConfiguration hudBallConfig;
    /// <summary>From the ball that counts now to the one that waits unseen. Each stands, is as large and as faint as its place.</summary>
    [Field(Least = 2)] private HUDBall[] hudBalls = [];
    /// <summary>Marks the ball that counts now, and goes with the last one.</summary>
    [Field] private CanvasGroup ring;
    [Field] private float potSeconds = 0.4f;

    private Place[] places;
    private Ball[] ballsSequence = [];
    private int targetBallIndex, queuedPotAnimationCalls;
    private Tween moving;

    private readonly record struct Place(Vector2 Position, float Scale, float Opacity);

    private bool IsAnimating => moving is { IsAlive: true };

    /// <summary>Shows other balls. While the strip moves that is refused, unless the movement is to be cancelled.</summary>
    public bool TrySetBallsSequence(Ball[] balls, bool cancelAnimation)
    {
        if (IsAnimating && !cancelAnimation) return false;
        moving?.Kill();
        (ballsSequence, targetBallIndex, queuedPotAnimationCalls) = (balls ?? [], 0, 0);
        SetupHudBalls();
        return true;
    }

    /// <summary>Moves on by one ball, after the moves that were asked for before. False if no ball is left.</summary>
    public bool PlayOrEnqueuePotAnimation()
    {
        if (targetBallIndex >= ballsSequence.Length) return false;
        if (IsAnimating) queuedPotAnimationCalls++;
        else moving = Tween.Value(0, 1, potSeconds, MoveUp).WithEase(Ease.CubicInOut).OwnedBy(this).OnComplete(OnMovedUp);
        return true;
    }

    protected override void Initialize()
    {
        places = [.. hudBalls.Select(static ball => new Place(ball.UIRect.AnchoredPosition, ball.Transform.LocalScale.X, ball.Opacity))];
        SetupHudBalls();
    }

    private void OnMovedUp()
    {
        moving = null;
        targetBallIndex++;
        SetupHudBalls();
        if (queuedPotAnimationCalls == 0) return;
        queuedPotAnimationCalls--;
        PlayOrEnqueuePotAnimation();
    }

    private void SetupHudBalls()
    {
        for (int i = 0; i < hudBalls.Length; i++)
        {
            Ball ball = ballsSequence.ElementAtOrDefault(targetBallIndex + i);
            HUDBallConfigurationEntry look = ball == null ? null : hudBallConfig.EntryForBall(ball);
            hudBalls[i].SceneObject.SetActive(look != null);
            hudBalls[i].Setup(look);
        }
        MoveUp(0);
    }

    private void MoveUp(float share)
    {
        ring.Alpha = float.Lerp(IsFilled(0), IsFilled(1), share);
        for (int i = 0; i < hudBalls.Length; i++)
        {
            Place from = places[i], to = i > 0 ? places[i - 1] : new(from.Position, 0, 0);
            hudBalls[i].UIRect.AnchoredPosition = Vector2.Lerp(from.Position, to.Position, share);
            hudBalls[i].Transform.LocalScale = new(float.Lerp(from.Scale, to.Scale, share));
            hudBalls[i].Opacity = float.Lerp(from.Opacity, to.Opacity, share);
        }

        int IsFilled(int place) => hudBalls[place].SceneObject.IsActive ? 1 : 0;
    }
}
