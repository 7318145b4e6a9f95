using Engine.Drawing;
using Game.Matches;
using Game.UI.Flights;
using Game.Variables;
using Game.Variables.Commands;

namespace Game.Presentation.Effects;

/// <summary>Flies a pocket's reward into its counter on the screen. The next turn begins when the first of it has arrived.</summary>
public sealed class PocketRewardExtraShotAnimationManager : Behaviour
{
    [Field] private ScriptableEvent pocketRewardExtraShotAnimationEvent;
    [Field] private ItemsMoveWithEmphasisAnimation animator;
    [Field] private int numExtraShotsToSpawn = 1;
    /// <summary>Set while the flight is under way, for a reward that is given only then.</summary>
    [Field(Optional = true)] private BoolVariable pocketRewardGivingExtraShot;

    private static MatchVariables Shared => MatchVariables.Instance;

    protected override void Activate() => pocketRewardExtraShotAnimationEvent.Subscribe(WhileActive, StartAnimation);

    // A match that is left in mid-flight must not hold up the next.
    protected override void Teardown() => Shared.PocketRewardAnimationRunning.Value = Shared.PocketRewardGivingExtraShot.Value = false;

    private void StartAnimation()
    {
        if (pocketRewardGivingExtraShot != null) pocketRewardGivingExtraShot.Value = true;
        animator.StartPosition.Position = Camera.Main.WorldToScreen(new(Shared.CurrentPocketRewardPosition.Value, 0)) with { Z = 0 };
        animator.StartAnimation(numExtraShotsToSpawn, onItemArrival: static () => Shared.PocketRewardAnimationRunning.Value = false);
    }
}
