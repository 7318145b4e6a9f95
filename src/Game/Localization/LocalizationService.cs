using Game.Core;

namespace Game.Localization;

public delegate void LanguageUpdatedEventHandler(string language);

public interface ILocalizationService
{
    /// <summary>The code of the selected language.</summary>
    string CurrentLanguage { get; }
    bool IsLanguageLocalized(string languageCode);
    /// <summary>The text of a key in the selected language, else in English, else the key itself.</summary>
    string GetLocalizedText(string localizationKey);
    /// <summary>Loads a language and selects it. If that fails, everything stays as it was.</summary>
    Task<LanguageChangeResult> ChangeLanguageAsync(string languageCode);
}

/// <summary>The texts of the player's language.</summary>
public static class LocalizationService
{
    private static readonly PerRun<LanguageUpdatedEventHandler> languageUpdated = new();

    /// <summary>Another language has been selected: whatever shows texts has to show them anew.</summary>
    public static event LanguageUpdatedEventHandler LanguageUpdated
    {
        add => languageUpdated.Value += value;
        remove => languageUpdated.Value -= value;
    }

    public static ILocalizationService Implementation
    {
        get => ServiceProvider<ILocalizationService, DefaultLocalizationService>.Implementation;
        set => ServiceProvider<ILocalizationService, DefaultLocalizationService>.Implementation = value;
    }

    public static string CurrentLanguage => Implementation.CurrentLanguage;

    /// <inheritdoc cref="ILocalizationService.GetLocalizedText"/>
    public static string GetLocalizedText(string localizationKey) => Implementation.GetLocalizedText(localizationKey);

    /// <inheritdoc cref="ILocalizationService.ChangeLanguageAsync"/>
    public static Task<LanguageChangeResult> ChangeLanguageAsync(string languageCode) => Implementation.ChangeLanguageAsync(languageCode);

    internal static void SignalLanguageUpdated() => languageUpdated.Value?.Invoke(CurrentLanguage);
}
