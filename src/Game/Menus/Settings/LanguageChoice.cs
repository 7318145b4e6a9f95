using Game.Configuration;
using Game.Configuration.Tables;
using Game.Localization;

namespace Game.Menus.Settings;

/// <summary>A language as the player can choose it.</summary>
/// <param name="StoredCode">What the player's data keeps: the empty text to follow the device.</param>
/// <param name="Code">The language that is loaded.</param>
public sealed record LanguageChoice(string StoredCode, string Code, string Caption)
{
    /// <summary>"Same as device", if the game speaks its language, then each language of the game.</summary>
    public static List<LanguageChoice> Offered()
    {
        Languages languages = ConfigurationService.Get<Languages>();
        if (languages == null) return [];
        List<LanguageChoice> choices = [.. languages.Values.Select(static row => new LanguageChoice(row.LanguageCode, row.LanguageCode, row.LanguageName))];
        string device = KRXLocalizationUtils.GetLocalizedLanguage(LocalizationUtils.SystemLanguageCode);
        if (languages.TryGetValue(device, out var own))
            choices.Insert(0, new("", device, LocalizationKeys.LANGUAGE_SYSTEM_LANGUAGE.FormatLocalized(own.LanguageName)));
        return choices;
    }
}
