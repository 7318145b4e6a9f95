using Game.UI.Buttons;

namespace Game.Progression.StarRoad;

/// <summary>Collects the prize on whose card it stands.</summary>
public sealed class StarRoadCollectButton : ButtonBase
{
    public int PrizeId { get; set; }

    protected override void OnButtonClicked()
    {
        base.OnButtonClicked();
        StarRoadSystem.Instance.CollectPrize(PrizeId);
    }
}
