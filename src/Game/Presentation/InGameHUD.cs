/*
 * Writes the current level's city and name on two labels and opens the match's menu, from a press
 * or the back key. Begin fills the labels and listens for a new language, upon which ShowPlace
 * writes both again.
 */
using Engine.Interface;
using Game.Levels;
using Game.Localization;
using Game.Matches;
using Game.States;
using Game.UI.Popups;
using Game.Variables;

namespace Game.Presentation;

/// <summary>The screen around a match: says where it is played, and opens the menu.</summary>
public sealed class InGameHUD : Behaviour
{
    [Field] private Popup inGameMenuPopup;
    [Field] private BoolVariable isTutorialComplete;
    [Field] private Label cityLabel;
    [Field] private Label levelLabel;

    public void OpenMenu()
    {
        if (GameplayService.Instance.CurrentMatch.CanBeLeft) Popup.Open(inGameMenuPopup);
    }

    protected override void Initialize() => StateIdentifiers.GameplayState.Subscribe(Life, StateEventType.OnUserPressEscape, OnBackKey);

    protected override void Begin()
    {
        // The event is static and outlives this screen, so Teardown has to take the handler off
        // again.
        LocalizationService.LanguageUpdated += ShowPlace; // the menu leads to the settings
        // Null will do, as ShowPlace does not read its argument.
        ShowPlace(null);
    }

    protected override void Teardown() => LocalizationService.LanguageUpdated -= ShowPlace;

    private void ShowPlace(string language)
    {
        LevelSettings level = MatchVariables.Instance.CurrentLevel.Value;
        CityLayout city = WorldLayoutService.Instance.WorldLayoutData.FindCity(level);
        // A level that belongs to no city leaves the label empty.
        cityLabel.Text = city == null ? "" : LocalizationService.GetLocalizedText(city.NameToLocalize);
        levelLabel.Text = LocalizationKeys.SAGAMAP_LEVEL_NAME.FormatLocalized(level.DisplayName);
    }

    private void OnBackKey()
    {
        // Only the back key waits for the tutorial; OpenMenu itself does not ask.
        if (isTutorialComplete.Value) OpenMenu();
    }
}
