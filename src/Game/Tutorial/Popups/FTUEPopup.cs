using Game.UI.Popups;

namespace Game.Tutorial.Popups;

/// <summary>Shows the steps of a tutorial one at a time, and tells its tracker of each. After the last, the tutorial is complete.</summary>
public class FTUEPopup : Popup
{
    [Field] private FTUETracker tracker;
    [Field] private FTUEPopupStep[] steps = [];

    private bool isOver;

    /// <summary>-1 until a step shows.</summary>
    public int CurrentStepIndex { get; private set; } = -1;

    protected FTUETracker Tracker => tracker;
    protected int StepCount => steps.Length;
    protected override bool UseCustomExit => false;

    public override void ShowPopup()
    {
        foreach (FTUEPopupStep step in steps) step.SceneObject.SetActive(false);
        ShowPopup(() => ShowStep(0), shouldEnable: false);
    }

    public void NextStep() => ShowStep(CurrentStepIndex + 1);
    public void PreviousStep() => ShowStep(CurrentStepIndex - 1);

    /// <summary>Goes to a step, once the present one has faded. One beyond the last is the end.</summary>
    public virtual void ShowStep(int index)
    {
        if (isOver) return;
        if (steps.Length == 0) base.ClosePopup();
        else if (index >= steps.Length)
        {
            isOver = true;
            tracker.OnStep(index);
            CloseAndComplete();
        }
        else if (CurrentStepIndex < 0) Show(Math.Max(0, index));
        else steps[CurrentStepIndex].HideStep(() => Show(Math.Max(0, index)));
    }

    protected virtual void CloseAndComplete()
    {
        isOver = true;
        tracker.MarkComplete();
        base.ClosePopup();
    }

    private void Show(int index)
    {
        if (isOver) return;
        CurrentStepIndex = index;
        steps[index].ShowStep(this);
        tracker.OnStep(index);
    }
}
