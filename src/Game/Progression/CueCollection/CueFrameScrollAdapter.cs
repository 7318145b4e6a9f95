using Engine.Interface;
using Game.Cues;
using Game.Economy;
using Game.Progression.Boxes;
using Game.Progression.StarRoad;

namespace Game.Progression.CueCollection;

/// <summary>The list of the cues that the player owns or can earn. It opens at the one in use.</summary>
public sealed class CueFrameScrollAdapter : ListView
{
    [Field] private CueDataVariable currentCueData;

    private CueData[] cues = [];

    public static bool IsCueAvailable(CueData cue) =>
        EconomyWrapper.HasProduct(cue.CueProductId)
        || StarRoadSystem.Instance.GetStarRequirementsForCue(cue.CueProductId) > 0
        || BoxRewardService.Instance.IsRewardableCue(cue);

    protected override void Begin()
    {
        cues = [.. CuesService.CuesData.Where(IsCueAvailable)];
        ResetItems(cues.Length);
        ScrollTo(Math.Max(0, Array.IndexOf(cues, currentCueData.Value)), 0.5f, 0.5f);
        currentCueData.Subscribe(this, _ => Refresh());
    }

    protected override void UpdateViewsHolder(ViewsHolder holder) => holder.Root.GetComponent<CueUIFrame>().SetData(cues[holder.ItemIndex]);
}
