/*
 * Fills a card from the level in intendedLevel and then opens it through the base popup. ShowPopup
 * copies that level into a field, and the play button works with the copy, so the level that
 * starts is the one on the card even if the variable has changed since. Play hands the level on
 * through currentLevel or, when no life can be spent, opens the popup about lives.
 */
using Engine.Interface;
using Game.Economy;
using Game.Economy.Lives;
using Game.Levels;
using Game.Localization;
using Game.Matches.Rules;
using Game.Players;
using Game.UI;
using Game.UI.Popups;
using Game.Variables;

namespace Game.Map;

/// <summary>The card of the intended level: what it asks for, and what the player has won there.</summary>
public sealed class LevelInfoPopup : Popup
{
    [Field] private Label levelNumber;
    [Field] private Label levelName;
    [Field] private Image cityPicture;
    [Field] private Label cityName;
    [Field] private Label idea;
    [Field] private WonStar[] stars = [];
    [Field] private SceneObject hardLabel, veryHardLabel;
    [Field] private UIRect rulesPanel;
    [Field] private RulesDatabase rulesDatabase;
    [Field] private LevelSettingsVariable intendedLevel, currentLevel;
    [Field] private IntVariable lastLevelPlayed;
    [Field] private PlayerData playerData;
    [Field] private BoolVariable canShowPromoPopup;

    private LevelSettings level;

    public override void ShowPopup()
    {
        level = intendedLevel.Value;
        WorldLayoutData world = WorldLayoutService.Instance.WorldLayoutData;
        CityLayout city = world.FindCity(level);
        levelNumber.Text = LocalizationKeys.SAGAMAP_LEVEL_NAME.FormatLocalized(level.DisplayName);
        levelName.Text = LocalizationService.GetLocalizedText(level.NameToLocalize);
        idea.Text = LocalizationService.GetLocalizedText(level.IdeaToLocalize);
        cityName.Text = LocalizationService.GetLocalizedText(city.NameToLocalize);
        cityPicture.Sprite = city.PolaroidPicture;

        // Stars are stored by tour name and level number, so the city's tour has to be found
        // first. With 2 won, the icons 0 and 1 get true and the rest false.
        int won = playerData.ToursData.GetStars(world.FindTour(city).Name, level.LevelNumber);
        for (int i = 0; i < stars.Length; i++) stars[i].Show(i < won);
        LevelDifficulty difficulty = LevelService.GetLevelDifficulty(level.LevelNumber);
        hardLabel.SetActive(difficulty == LevelDifficulty.Hard);
        veryHardLabel.SetActive(difficulty == LevelDifficulty.VeryHard);

        ShowRules();
        // The flag is set in the callback, so it stays as it was until the card has been shown.
        ShowPopup(onShown: () => canShowPromoPopup.Value = true);
    }

    public void OnPlayButtonClicked()
    {
        // Only asks whether a life can be spent; this method takes none.
        if (LivesService.Instance.CanSpendLife) EnterLevel();
        else LivesService.Instance.OpenOutOfLivesPopup(TransactionsContextKeys.OUT_OF_LIVES_POP_UP);
    }

    private void EnterLevel()
    {
        DisablePopup();
        // Written before currentLevel, so that whatever reacts to the new level finds this number
        // already set.
        lastLevelPlayed.Value = level.LevelNumber;
        currentLevel.Value = level;
    }

    private void ShowRules()
    {
        // A rule without a template gets no row. The nulls have to go before the sort reads
        // OrderIndex; rows with equal indices keep the order of the ruleset.
        IEnumerable<RuleNode> rows = new Ruleset(level.RulesetIndexer, rulesDatabase).AllRules.Select(static rule => rule.RuleNodeTemplate);
        foreach (RuleNode row in rows.Where(static row => row != null).OrderBy(static row => row.OrderIndex)) Instantiate(row, rulesPanel);
    }
}
