using Game.States;
using Game.Variables.Commands;

namespace Game.Tutorial.Popups;

/// <summary>Points at the way to the star road. If the road opens by itself, the step that would open it is left out.</summary>
public sealed class FTUEStarRoadCollectStep1 : FTUEPopupStep
{
    private const int StepAfterOpening = 2;

    [Field] private ScriptableEvent starRoadOpened;

    protected override void OnShown()
    {
        starRoadOpened.Subscribe(Shown, () => GoToStep(StepAfterOpening));
        if (StateIdentifiers.StarRoadState.IsOpen) GoToStep(StepAfterOpening);
    }
}

/// <summary>Waits until the star road has opened.</summary>
public sealed class FTUEStarRoadCollectStep2 : FTUEPopupStep
{
    [Field] private ScriptableEvent starRoadOpened;

    protected override void OnShown() => starRoadOpened.Subscribe(Shown, NextStep);
}
