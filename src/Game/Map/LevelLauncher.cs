using Engine.Drawing;
using Engine.Interface;
using Game.Levels;
using Game.UI.Buttons;
using Game.UI.Popups;

namespace Game.Map;

/// <summary>A level's stop on the map. One that is open shows the level's card.</summary>
public sealed class LevelLauncher : ButtonBase
{
    private const float CurrentScale = 1.12f;

    [Field] private Image face;
    [Field] private Label text;
    [Field] private LevelSettingsVariable intendedLevel;
    [Field] private LevelInfoPopup levelInfoPopup;

    public LevelSettings Level { get; private set; }
    public UIRect UIRect => (UIRect)Transform;

    /// <param name="level">The level that starts here.</param>
    /// <param name="stars">The stars won on it.</param>
    /// <param name="reached">The number of the furthest level that the player may play.</param>
    public void Initialize(LevelSettings level, int stars, int reached)
    {
        Level = level;
        SceneObject.Name = $"Level Launcher: {level.LevelNumber}";
        bool isLocked = level.LevelNumber > reached, isCurrent = level.LevelNumber == reached;
        face.Sprite = Pictures.Get(isLocked ? "stop-locked" : isCurrent ? "stop-current" : stars == 0 ? "stop-open" : $"stop-stars-{stars}");
        text.Text = isLocked ? "" : level.DisplayName;
        Button.Interactable = !isLocked;
        if (isCurrent) Transform.LocalScale = new(CurrentScale);
    }

    public bool IsCardOpen => Popup.IsOpen(levelInfoPopup);

    public void ShowCard()
    {
        intendedLevel.Value = Level;
        SagaMapService.Instance.ShowLevelInfoPopup(true);
    }

    protected override void OnButtonClicked()
    {
        base.OnButtonClicked();
        ShowCard();
    }
}
