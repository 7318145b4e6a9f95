using Game.Matches;

namespace Game.Shot;

/// <summary>Shows who has never shot a ball that the power bar's grip is pulled. It is gone with the first pull.</summary>
public sealed class PullHint : Behaviour
{
    [Field] private SceneObject hand;

    private static ShotVariables Shot => ShotVariables.Instance;

    protected override void Begin()
    {
        Match match = GameplayService.Instance == null ? null : GameplayService.Instance.CurrentMatch;
        hand.SetActive(match != null && match.CurrentLevelNumber == 0 && !match.HasAttempted());
        Shot.IsDraggingCueFrame.Subscribe(this, OnDragging);
    }

    private void OnDragging(bool isDragging) => hand.SetActive(false);
}
