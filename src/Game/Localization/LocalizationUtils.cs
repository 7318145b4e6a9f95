using Game.Configuration;
using Game.Configuration.Tables;
using Game.Core;

namespace Game.Localization;

/// <summary>The device's language: "pt", "br" and "pt-BR".</summary>
public sealed record LanguageComponents(string LanguageCode, string RegionCode, string Id);

/// <summary>Which language the player's device speaks, and which of the game's comes closest.</summary>
public static class LocalizationUtils
{
    public const string English = "en";

    /// <summary>In the order of <see cref="SystemLanguage"/>.</summary>
    private static readonly string[] languageCodes =
    [
        "af", "ar", "eu", "be", "bg", "ca", "zh", "cs", "da", "nl", "en", "et", "fo", "fi", "fr", "de", "el", "he", "hu", "is", "id",
        "it", "ja", "ko", "lv", "lt", "no", "pl", "pt", "ro", "ru", "sh", "sk", "sl", "es", "sv", "th", "tr", "uk", "vi", "zh-Hans", "zh-Hant",
    ];

    public static string SystemLanguageCode => GetSystemLanguageComponents().LanguageCode;

    /// <summary>Nothing for a language that has no code.</summary>
    public static string GetLanguageCode(SystemLanguage language) => languageCodes.ElementAtOrDefault((int)language);

    public static LanguageComponents GetSystemLanguageComponents()
    {
        string id = DeviceInfo.GetSystemLanguage();
        string[] parts = id.ToLowerInvariant().Split('-');
        return new(parts[0], parts.Length > 1 ? parts[1] : "", id);
    }
}

public static class KRXLocalizationUtils
{
    /// <summary>The language itself when the game has it, else its code for the player's region, which the game may or may not have.</summary>
    public static string GetLocalizedLanguage(string language, ILanguageBuilder languageBuilder = null)
    {
        bool isLocalized = languageBuilder?.IsLanguageLocalized(language) ?? ConfigurationService.Get<Languages>().ContainsKey(language);
        return isLocalized ? language : AddRegionCode(language);
    }

    private static string AddRegionCode(string language) => $"{language}_{LocalizationUtils.GetSystemLanguageComponents().RegionCode}";
}
