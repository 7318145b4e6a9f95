using Engine.Animation;
using Engine.Interface;

namespace Game.Tutorial.Popups;

/// <summary>Ends with the player carrying the cue ball: taking it and putting it down are told as two steps beyond the last.</summary>
public sealed class FTUERepositionPopup : FTUEPopup
{
    /// <summary>What gets out of the way once the ball is taken.</summary>
    [Field] private CanvasGroup graphicsToHide;
    [Field] private float timeToHide = 0.5f;

    public override void ShowStep(int index)
    {
        if (index == StepCount || index == StepCount + 1) Tracker.OnStep(index);
        else base.ShowStep(index);
    }

    public void OnDrag()
    {
        ShowStep(StepCount);
        graphicsToHide.FadeTo(0, timeToHide).WithEase(Ease.Linear);
    }

    public void OnRelease()
    {
        CanvasGroup.BlocksPointer = false; // who takes the ball again while this fades could not put it down
        ShowStep(StepCount + 1);
        CloseAndComplete();
    }
}
