using System.Collections;
using System.Numerics;
using Engine.Animation;
using Engine.Interface;
using Game.UI;
using Game.Variables;
using Game.Variables.Commands;

namespace Game.Progression.Crowns;

/// <summary>The banner that slides in when a match can earn a crown. It goes after a while or at a press, and destroys itself.</summary>
public sealed class CrownReminderNotification : Behaviour
{
    /// <summary>Seconds in which a press does not close it yet.</summary>
    private const float SkipDelay = 0.3f;

    [Field] private UIRect container;
    [Field] private Label levelNumberText;
    [Field] private float notificationDuration = 4;
    [Field] private float motionDuration = 0.2f;
    [Field] private float initialDelay = 0.5f;
    [Field] private ScriptableEvent onCrownNotificationOpened;
    [Field] private IntVariable currentLevelNumber;
    [Field] private BoolVariable isShowingFTUE;

    private Routine opening;
    private Tween durationTimer;

    private Vector2 Offscreen => new(0, container.Height);

    public void Close()
    {
        StopRoutine(opening);
        StopDurationTimer();
        Tween.KillAll(container);
        container.SlideTo(Offscreen, motionDuration).WithEase(Ease.QuadIn).OnComplete(() => Destroy(SceneObject));
    }

    /// <summary>Lets the banner stay until it is told to close.</summary>
    public void StopDurationTimer()
    {
        if (durationTimer == null) return;
        durationTimer.Kill();
        durationTimer = null;
        SkipInput.StopListening();
    }

    protected override void Initialize()
    {
        container.AnchoredPosition = Offscreen;
        levelNumberText.Text = $"{currentLevelNumber.Value + 1}";
        opening = StartRoutine(OpenWhenFree());
    }

    protected override void Teardown() => StopDurationTimer();

    private IEnumerator OpenWhenFree()
    {
        yield return new WaitSeconds(initialDelay);
        while (isShowingFTUE.Value) yield return null;

        container.SlideTo(Vector2.Zero, motionDuration).WithEase(Ease.QuadOut).OnComplete(onCrownNotificationOpened.Trigger);
        durationTimer = Tween.Call(notificationDuration, Close);
        SkipInput.StartListening(Close, SkipDelay, tap: false);
    }
}
