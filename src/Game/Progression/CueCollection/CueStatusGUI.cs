using Engine.Interface;
using Game.Cues;
using Game.Localization;
using Game.Progression.Boxes;
using Game.Progression.StarRoad;

namespace Game.Progression.CueCollection;

/// <summary>The part of a cue's row that is shown for one status.</summary>
public abstract class CueStatusGUI : Behaviour
{
    public abstract CueStatus CueStatus { get; }

    public virtual void SetData(CueData cue) { }
}

public sealed class CueAvailableGUI : CueStatusGUI
{
    public override CueStatus CueStatus => CueStatus.Available;
}

public sealed class CueInUseGUI : CueStatusGUI
{
    public override CueStatus CueStatus => CueStatus.InUse;
}

public sealed class CueLockedByLevelGUI : CueStatusGUI
{
    [Field] private Label unlockLevelLabel;

    public override CueStatus CueStatus => CueStatus.LockedByLevel;

    public override void SetData(CueData cue) =>
        unlockLevelLabel.Text = LocalizationKeys.COLLECT_AT_LEVEL.FormatLocalized(BoxRewardService.Instance.GetCueUnlockLevel(cue));
}

public sealed class CueLockedByStarsGUI : CueStatusGUI
{
    [Field] private Label unlockLabel;

    public override CueStatus CueStatus => CueStatus.LockedByStars;

    public override void SetData(CueData cue) => unlockLabel.Text = $"{StarRoadSystem.Instance.GetStarRequirementsForCue(cue.CueProductId)}";
}
