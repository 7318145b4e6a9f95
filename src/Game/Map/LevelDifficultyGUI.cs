using Engine.Drawing;
using Engine.Interface;
using Game.Levels;

namespace Game.Map;

/// <summary>Gives the launcher beside it a badge if its level is a hard one.</summary>
public sealed class LevelDifficultyGUI : Behaviour
{
    [Field] private Image badge;
    [Field] private Sprite hardBadge, veryHardBadge;

    protected override void Initialize()
    {
        LevelLauncher launcher = GetComponent<LevelLauncher>();
        launcher.OnInitializedEvent += () => Show(LevelService.GetLevelDifficulty(launcher.LevelNumber));
    }

    private void Show(LevelDifficulty difficulty)
    {
        badge.SceneObject.SetActive(difficulty != LevelDifficulty.Normal);
        badge.Sprite = difficulty == LevelDifficulty.VeryHard ? veryHardBadge : hardBadge;
    }
}
