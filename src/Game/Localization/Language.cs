namespace Game.Localization;

/// <summary>The texts of one language, by key.</summary>
public sealed class Language(string code, IReadOnlyDictionary<string, string> texts)
{
    /// <summary>Such as "en", or "pt_br" where a region has texts of its own.</summary>
    public string Code => code;

    /// <summary>The text, or null.</summary>
    public string GetLocalizedText(string localizationKey) => texts.GetValueOrDefault(localizationKey);
}

/// <summary>What came of loading a language. Without success there is none.</summary>
public sealed record LanguageChangeResult(Language Language)
{
    public bool IsSuccessful => Language != null;
}
