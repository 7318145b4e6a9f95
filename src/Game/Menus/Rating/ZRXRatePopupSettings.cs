/*
 * Adds two game conditions to the general rating rules, translates the texts and measures the
 * session by the app session operation instead of the engine's clock.
 */
using Game.Levels;
using Game.Localization;
using Game.Players.Sessions;
using Game.Variables;

namespace Game.Menus.Rating;

/// <summary>Asks only a player who has come some way and has just won stars. Its texts are keys.</summary>
public sealed class ZRXRatePopupSettings : RatePopupSettings
{
    [Field] private int minimumLevelToShow;
    [Field] private IntVariable maximumUnlockedLevel;
    [Field] private AppSessionOperation appSessionOperation;
    [Field] private LevelResult lastPlayerLevelResult;

    public override string Title => LocalizationService.GetLocalizedText(base.Title);
    public override string Message => LocalizationService.GetLocalizedText(base.Message);
    public override string RateButtonLabel => LocalizationService.GetLocalizedText(base.RateButtonLabel);
    public override string LaterButtonLabel => LocalizationService.GetLocalizedText(base.LaterButtonLabel);

    protected override double SessionSeconds => appSessionOperation.SessionTime.TotalSeconds;

    /// <summary>
    /// The base rules are read only if both game conditions hold. With a minimum level of 5, a
    /// player whose highest unlocked level is 4 is refused whatever the stars.
    /// </summary>
    public override bool ConditionsMet() => maximumUnlockedLevel.Value >= minimumLevelToShow && lastPlayerLevelResult.Stars != 0 && base.ConditionsMet();
}
