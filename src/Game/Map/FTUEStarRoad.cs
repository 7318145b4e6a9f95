using Game.Tutorial.Popups;

namespace Game.Map;

/// <summary>The tutorial that says what stars are for. At its end it hands over to the level's card, unless cards are suppressed.</summary>
public sealed class FTUEStarRoad : FTUEPopup
{
    protected override void CloseAndComplete()
    {
        base.CloseAndComplete();
        SagaMapService.Instance.ShowLevelInfoPopup(ignoreSuppression: false);
    }
}
