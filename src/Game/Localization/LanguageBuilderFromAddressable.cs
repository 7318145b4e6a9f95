using Engine.Content;

namespace Game.Localization;

/// <summary>Reads languages from the content: one record of keys and texts for each, in <c>texts/en_text.json</c> and the like.</summary>
public sealed class LanguageBuilderFromAddressable(IReadOnlyList<string> localizedLanguages) : ILanguageBuilder
{
    public bool IsLanguageLocalized(string languageCode) => localizedLanguages.Contains(languageCode);

    public Task<LanguageChangeResult> BuildLanguageAsync(string languageCode) => Task.Run(() => Build(languageCode));

    private static LanguageChangeResult Build(string code)
    {
        string path = $"texts/{code}_text.json";
        try
        {
            ContentNode root = ContentNode.Parse(path, ContentFiles.ReadBytes(path));
            if (root.Kind != NodeKind.Record) throw new ContentException($"{root.Place}: the texts have to be a record {{ … }}.");
            Dictionary<string, string> texts = [];
            foreach ((string key, ContentNode text) in root.Members) texts[key] = text.Kind == NodeKind.Text ? text.Text : null;
            return new(new Language(code, texts));
        }
        catch (Exception fault) when (fault is ContentException or IOException)
        {
            Log.Error($"The texts of the language \"{code}\" can't be used. {fault.Message}");
            return new(null);
        }
    }
}
