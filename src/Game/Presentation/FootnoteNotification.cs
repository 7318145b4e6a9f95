using System.Numerics;
using Engine.Animation;
using Engine.Interface;
using Game.Matches;
using Game.States;

namespace Game.Presentation;

/// <summary>Slides a line in from the screen's bottom edge for a few seconds, and removes itself.</summary>
public sealed class FootnoteNotification : Behaviour, IFootnoteNotification
{
    [Field] private Label label;
    [Field] private UIRect footnoteRect;
    [Field] private float notificationDuration = 4;
    [Field] private float motionDuration = 0.2f;
    [Field] private float initialDelay = 0.5f;

    private Action onCompleteCallBack;

    private Vector2 HidePosition => new(0, -footnoteRect.Height);

    /// <summary>Says something; a second message takes the place of the first. Out of turns, there are more important things to say.</summary>
    public void TriggerNotification(string message, Action onNotificationComplete)
    {
        if (StateIdentifiers.OutOfTurnsState.IsOpen) return;
        onCompleteCallBack = onNotificationComplete;
        label.Text = message;
        Tween.KillAll(this);
        new Sequence()
            .Wait(initialDelay)
            .Append(footnoteRect.SlideToY(0, motionDuration))
            .Wait(notificationDuration)
            .Append(footnoteRect.SlideToY(HidePosition.Y, motionDuration).WithEase(Ease.QuadIn))
            .OwnedBy(this).OnComplete(Finish);
    }

    protected override void Initialize()
    {
        footnoteRect.AnchoredPosition = HidePosition;
        StateIdentifiers.OutOfTurnsState.Subscribe(Life, StateEventType.OnEnter, Dismiss);
    }

    private void Dismiss()
    {
        Tween.KillAll(this);
        footnoteRect.SlideToY(HidePosition.Y, motionDuration).WithEase(Ease.QuadIn).OwnedBy(this).OnComplete(Finish);
    }

    private void Finish()
    {
        onCompleteCallBack?.Invoke();
        Destroy(SceneObject);
    }
}
