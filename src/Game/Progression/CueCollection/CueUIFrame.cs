using Engine.Interface;
using Game.Cues;
using Game.Economy;
using Game.Progression.StarRoad;

namespace Game.Progression.CueCollection;

/// <summary>How the player stands to a cue.</summary>
public enum CueStatus { Available = 0, InUse = 1, LockedByLevel = 2, LockedByStars = 3 }

/// <summary>One cue of the list, with the panel that tells how it is had.</summary>
public sealed class CueUIFrame : Behaviour
{
    [Field] private Label cueName;
    [Field] private CuePicture cueImage;
    [Field] private CueVisualStatistics cueVisualStatistics;
    [Field] private ChangeCueCommand useCommand;
    [Field] private CueDataVariable currentCueData;

    private CueData data;
    private List<CueStatusGUI> cueStatusGUIs;

    private CueStatus Status
    {
        get
        {
            if (currentCueData.Value.CueProductId == data.CueProductId) return CueStatus.InUse;
            if (EconomyWrapper.HasProduct(data.CueProductId)) return CueStatus.Available;
            return StarRoadSystem.Instance.GetStarRequirementsForCue(data.CueProductId) > 0 ? CueStatus.LockedByStars : CueStatus.LockedByLevel;
        }
    }

    public void SetData(CueData cue)
    {
        data = cue;
        cueName.Text = cue.LocalizedName;
        cueImage.Show(cue);
        cueVisualStatistics.SetData(cue);

        CueStatus status = Status;
        foreach (CueStatusGUI panel in cueStatusGUIs)
        {
            panel.SceneObject.SetActive(panel.CueStatus == status);
            if (panel.CueStatus == status) panel.SetData(cue);
        }
    }

    /// <summary>Called by its button.</summary>
    public void ChangeCueInUse() => useCommand.Execute(data);

    protected override void Initialize() => cueStatusGUIs = GetComponentsInChildren<CueStatusGUI>(includeInactive: true);
}
