using Engine.Interface;
using Game.Cues;
using Game.Economy.Lives;

namespace Game.Progression.StarRoad;

/// <summary>The picture of a prize: on the road, in the popup that hands it over, or small on the map's button.</summary>
public class StarRoadPrizeVisualRepresentation : InterfaceBehaviour
{
    /// <summary>Tells how many there are, from two on.</summary>
    [Field(Optional = true)] private SceneObject quantityIndicator;
    [Field(Optional = true)] private Label quantityIndicatorText;

    /// <summary>What to call the prize.</summary>
    public string PrizeName { get; protected set; }

    public virtual void SetPrize(StarRoadPrize prize)
    {
        PrizeName = StarRoadSystem.GetPrizeName(prize);
        if (quantityIndicator == null) return;
        quantityIndicator.SetActive(prize.Quantity >= 2);
        quantityIndicatorText.Text = $"×{prize.Quantity}";
    }
}

/// <summary>Shows the very cue, and calls it by its name.</summary>
public sealed class StarRoadCuePrizeVisualRepresentation : StarRoadPrizeVisualRepresentation
{
    [Field] private DynamicCueCard card;

    public override void SetPrize(StarRoadPrize prize)
    {
        base.SetPrize(prize);
        if (CuesService.TryGetCueDataByBundleKey(prize.EclBundleKey, out CueData cue)) PrizeName = cue.LocalizedName;
        card.SetCue(cue);
    }
}

/// <summary>Tells how long the lives are endless.</summary>
public sealed class StarRoadInfiniteLivesPrizeVisualRepresentation : StarRoadPrizeVisualRepresentation
{
    [Field] private Label durationText;

    public override void SetPrize(StarRoadPrize prize)
    {
        base.SetPrize(prize);
        durationText.Text = LivesService.Instance.GetInfiniteLivesDurationText(prize.EclBundleKey);
    }
}
