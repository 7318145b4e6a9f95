using Engine.Animation;
using Engine.Interface;
using Game.Audio;
using Game.Progression.Crowns;

namespace Game.Map.Rewards;

/// <summary>Celebrates a crown over the whole map, and then hands it to its level. The map's timelines play its animator.</summary>
public sealed class CrownRewardAnimation : Behaviour
{
    [Field] private Animator animator;
    [Field] private Label levelNumberText;

    private CrownGUI earnedLevelLauncherCrown;

    /// <summary>Null while there is nothing to celebrate.</summary>
    public Animator Animator => earnedLevelLauncherCrown != null ? animator : null;

    /// <summary>Takes the crown off the level that was just won, if that match earned one.</summary>
    public void Initialize(LevelLauncher levelLauncher)
    {
        if (!CrownsService.Instance.WillTriggerCrownRewardAnimation) return;
        SceneObject.SetActive(true);
        levelNumberText.Text = levelLauncher.LevelName;
        earnedLevelLauncherCrown = levelLauncher.GetComponent<CrownGUI>();
        earnedLevelLauncherCrown.PlayPiecesHideAnimation();
    }

    /// <summary>Called by the animation.</summary>
    public void PlaySound() => AudioEvents.CrownRewardAudioEvent.Trigger(1);

    public void OnCompleteAnimation()
    {
        if (earnedLevelLauncherCrown == null) return;
        earnedLevelLauncherCrown.PlayPiecesEarnedAnimation();
        earnedLevelLauncherCrown = null;
        AudioEvents.CrownRewardAudioEvent.Pause();
        SceneObject.SetActive(false);
    }
}
