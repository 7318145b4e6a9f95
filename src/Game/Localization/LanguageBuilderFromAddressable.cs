using Engine.Content;
using Game.Core;

namespace Game.Localization;

/// <summary>Reads languages from the content: one record of keys and texts for each, in <c>texts/en_text.json</c> and the like.</summary>
public sealed class LanguageBuilderFromAddressable(IReadOnlyList<string> localizedLanguages) : ILanguageBuilder
{
    private static readonly TimeSpan assetLoadingTimeout = TimeSpan.FromSeconds(5);

    public bool IsLanguageLocalized(string languageCode) => localizedLanguages.Contains(languageCode);

    public async Task<LanguageChangeResult> BuildLanguageAsync(string languageCode)
    {
        try
        {
            return new(await Task.Run(() => Read(languageCode)).TimeoutAfter(assetLoadingTimeout).ConfigureAwait(false));
        }
        catch (Exception fault)
        {
            Log.Error($"The texts of the language \"{languageCode}\" can't be used. {fault.Message}");
            return new(null);
        }
    }

    private static Language Read(string code)
    {
        Dictionary<string, string> texts = [];
        foreach ((string key, ContentNode text) in ContentFiles.Parse($"texts/{code}_text.json").Members) texts[key] = text.Kind == NodeKind.Text ? text.Text : null;
        return new(code, texts);
    }
}
