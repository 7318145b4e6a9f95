using Engine.Interface;
using Game.Levels;
using Game.Localization;
using Game.Matches;
using Game.Physics;
using Game.Players;
using Game.Presentation;
using Game.UI;
using Game.UI.Popups;
using Game.Variables;
using Game.Variables.Commands;

namespace Game.Map;

/// <summary>The card of a level: what it asks for, and what the player has won there.</summary>
public sealed class LevelInfoPopup : Popup
{
    [Field] private Label levelNumber;
    [Field] private Label levelName;
    [Field] private Label cityName;
    [Field] private Label idea;
    [Field] private WonStar[] stars = [];
    [Field] private UIRect rulesPanel;
    [Field] private LevelGoalRow goalTemplate;
    [Field] private LevelSettingsVariable intendedLevel;
    [Field] private PlayerData playerData;
    [Field] private IntVariable currentLevelNumber;
    [Field] private Command loadGameplay;

    private LevelSettings level;

    public override void ShowPopup()
    {
        base.ShowPopup();
        level = intendedLevel.Value;
        WorldLayoutData world = WorldLayoutService.Instance.WorldLayoutData;
        CityLayout city = world.FindCity(level);
        levelNumber.Text = LocalizationKeys.SAGAMAP_LEVEL_NAME.FormatLocalized(level.DisplayName);
        levelName.Text = LocalizationService.GetLocalizedText(level.NameToLocalize);
        cityName.Text = LocalizationService.GetLocalizedText(city.NameToLocalize);
        idea.Text = LocalizationService.GetLocalizedText(level.IdeaToLocalize);
        int won = playerData.ToursData.GetStars(world.FindTour(city).Name, level.LevelNumber);
        for (int i = 0; i < stars.Length; i++) stars[i].Show(i < won);
        StartRoutine(level.LoadLayoutRoutine(ShowGoals));
    }

    public void OnPlayButtonClicked()
    {
        DisablePopup();
        currentLevelNumber.Value = level.LevelNumber;
        MatchVariables.Instance.CurrentLevel.Value = level;
        loadGameplay.Execute();
    }

    private void ShowGoals(LevelLayout layout)
    {
        if (layout == null) return;
        foreach (LevelGoal goal in LevelGoals.Describe(level.RulesetIndexer, layout.Balls.Select(static ball => ball.GetComponent<Ball>()))) Show(goal);
        Show(LevelGoals.DescribeTurns(level));
    }

    private void Show(LevelGoal goal) => Instantiate(goalTemplate, rulesPanel).Show(goal);
}
