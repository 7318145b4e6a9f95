using Game.Core;

namespace Game.Localization;

/// <summary>Loads languages for the localization service.</summary>
public interface ILanguageBuilder
{
    bool IsLanguageLocalized(string languageCode);
    Task<LanguageChangeResult> BuildLanguageAsync(string languageCode);
}

/// <summary>
/// Answers from two loaded languages: the selected one, and the fallback for what it lacks. While the fallback itself
/// is selected, the other is void.
/// </summary>
public sealed class DefaultLocalizationService : DataAsset, ILocalizationService, IServiceImplementation
{
    private ILanguageBuilder languageBuilder;
    private Language fallbackLanguage;
    private Language selectedLanguage;

    public DefaultLocalizationService() => SetDefaultLanguages();

    private static Language VoidLanguage => new("void-language", new Dictionary<string, string>());

    public string CurrentLanguage => selectedLanguage.Code;
    public string FallbackLanguage => fallbackLanguage.Code;

    /// <summary>Loads both languages and makes the service that has them the current one.</summary>
    public static async Task BuildAndSetAsImplementationAsync(ILanguageBuilder languageBuilder, string fallbackLanguage, string selectedLanguage)
    {
        DefaultLocalizationService service = Create<DefaultLocalizationService>();
        service.languageBuilder = languageBuilder;
        service.fallbackLanguage = (await languageBuilder.BuildLanguageAsync(fallbackLanguage)).Language ?? service.fallbackLanguage;
        if (selectedLanguage != null && selectedLanguage != fallbackLanguage)
            service.selectedLanguage = (await languageBuilder.BuildLanguageAsync(selectedLanguage)).Language ?? service.selectedLanguage;
        service.SetSelfAsImplementation();
    }

    public bool IsLanguageLocalized(string languageCode) => languageBuilder?.IsLanguageLocalized(languageCode) ?? false;

    public string GetLocalizedText(string localizationKey) =>
        selectedLanguage.GetLocalizedText(localizationKey) ?? fallbackLanguage.GetLocalizedText(localizationKey) ?? localizationKey;

    public async Task<LanguageChangeResult> ChangeLanguageAsync(string languageCode)
    {
        if (languageBuilder == null)
        {
            SetDefaultSelectedLanguage();
            return new(null);
        }
        LanguageChangeResult result = await languageBuilder.BuildLanguageAsync(languageCode);
        if (result.IsSuccessful)
        {
            selectedLanguage = result.Language;
            LocalizationService.SignalLanguageUpdated();
        }
        return result;
    }

    /// <summary>Forgets both languages: until another is loaded, each text is its key.</summary>
    public void SetDefaultLanguages()
    {
        SetDefaultFallbackLanguage();
        SetDefaultSelectedLanguage();
    }

    public void SetDefaultFallbackLanguage() => fallbackLanguage = VoidLanguage;
    public void SetDefaultSelectedLanguage() => selectedLanguage = VoidLanguage;

    public void SetSelfAsImplementation() => LocalizationService.Implementation = this;
    public void OnSetAsImplementation(object previousImplementation) { }
    public void OnRemovedAsImplementation() { }
}
