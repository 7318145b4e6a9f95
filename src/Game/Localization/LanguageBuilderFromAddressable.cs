using System.Text;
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

    /// <summary>What a release leaves out of its texts, or spoils, is as it was.</summary>
    private static Language Read(string code)
    {
        string path = $"texts/{code}_text.json";
        Dictionary<string, string> texts = [];
        foreach (ContentNode file in new[] { ContentFiles.ParseFormer(path), ContentFiles.Parse(path) })
        {
            foreach ((string key, ContentNode text) in file?.Members ?? [])
            {
                if (text.Kind != NodeKind.Text) continue;
                if (!texts.TryGetValue(key, out string former) || CanFill(text.Text, former)) texts[key] = text.Text;
                else Log.Error($"{text.Place}: \"{text.Text}\" has not the gaps of \"{former}\", which stands in.");
            }
        }
        return new(code, texts);
    }

    /// <summary>Whether what is put into the gaps of one text, such as "{0}", can also be put into another's.</summary>
    private static bool CanFill(string text, string former)
    {
        int gaps = CountGaps(text), known = CountGaps(former);
        return known < 0 || gaps >= 0 && gaps <= Math.Max(known, 1);
    }

    private static int CountGaps(string text)
    {
        try
        {
            return CompositeFormat.Parse(text).MinimumArgumentCount;
        }
        catch (FormatException)
        {
            return -1;
        }
    }
}
