/*
 * Runs the star road tutorials, from what stars are for to the first prize. The ready tracker
 * needs a star road button and only the first prize to be collectable, and presses that button at
 * step 1; the collect tracker needs the road to be open already and collects at step 1. The first
 * two trigger suppressLevelInfo before the base shows anything.
 */
using Game.Progression.StarRoad;
using Game.States;
using Game.Variables.Commands;

namespace Game.Tutorial.Trackers;

/// <summary>Says what stars are for.</summary>
public sealed class FTUEStarRoadTracker : FTUELevelTracker
{
    [Field] private ScriptableEvent suppressLevelInfo;

    protected override void ShowFTUE()
    {
        suppressLevelInfo.Trigger();
        base.ShowFTUE();
    }
}

/// <summary>Leads to the star road when its first prize waits.</summary>
public sealed class FTUEStarRoadReadyTracker : FTUEPopupTracker
{
    [Field] private ScriptableEvent suppressLevelInfo;
    [Field] private StarRoadButtonVariable starRoadButton;

    public override void OnStep(int stepNumber)
    {
        // The button was there when the tutorial was chosen but may be gone by this step.
        if (stepNumber == 1 && starRoadButton.Value != null) starRoadButton.Value.OnPress();
    }

    protected override bool ShouldShowFTUE() => starRoadButton.Value != null && StarRoadSystem.Instance.IsOnlyFirstPrizeAvailableToCollect();

    protected override void ShowFTUE()
    {
        suppressLevelInfo.Trigger();
        base.ShowFTUE();
    }
}

/// <summary>Has the star road's first prize collected.</summary>
public sealed class FTUEStarRoadCollectTracker : FTUEPopupTracker
{
    private static StarRoadSystem Road => StarRoadSystem.Instance;

    public override void OnStep(int stepNumber)
    {
        if (stepNumber == 1) Road.CollectPrize(Road.GetNextCollectibleOrLockedPrize().Prize.Id);
    }

    protected override bool ShouldShowFTUE() => StateIdentifiers.StarRoadState.IsOpen && Road.IsOnlyFirstPrizeAvailableToCollect();
}
