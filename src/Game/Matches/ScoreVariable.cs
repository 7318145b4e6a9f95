/*
 * Formats the score held, or any number passed in, with the localized text WIN_POPUP_SCORE_AMOUNT.
 */
using Game.Localization;
using Game.Variables;

namespace Game.Matches;

/// <summary>The score of a match.</summary>
public sealed class ScoreVariable : IntVariable
{
    public string DisplayValue => FormatValueToScore(Value);

    public static string FormatValueToScore(long value) => LocalizationKeys.WIN_POPUP_SCORE_AMOUNT.FormatLocalized(value);
}
