/*
 * Sets the crown and the base sprite anew each time the launcher gets a level, since a pooled
 * launcher may have worn a crown for its last one. CrownRewardAnimation plays Hide when its
 * celebration starts and Earned when it completes.
 */
using Engine.Animation;
using Engine.Drawing;
using Engine.Interface;
using Game.Progression.Crowns;

namespace Game.Map.Rewards;

/// <summary>Puts a crown on the launcher beside it whenever that stands for a level that has one.</summary>
public sealed class CrownGUI : Behaviour
{
    [Field] private LevelLauncher levelLauncher;
    [Field] private Animator crown;
    [Field] private Image launcherBaseImage;
    [Field] private Sprite normalBaseSprite, crownBaseSprite;

    public void PlayPiecesHideAnimation() => crown.Play("Hide");

    public void PlayPiecesEarnedAnimation() => crown.Play("Earned");

    /// <summary>
    /// The launcher keeps this listener when it goes back to the pool, so one subscription serves
    /// its later levels too.
    /// </summary>
    protected override void Initialize() => levelLauncher.OnInitializedEvent += Show;

    private void Show()
    {
        bool hasCrown = CrownsService.Instance.HasCrown(levelLauncher.LevelNumber);
        crown.SceneObject.SetActive(hasCrown);
        launcherBaseImage.Sprite = hasCrown ? crownBaseSprite : normalBaseSprite;
    }
}
