using System.Reflection;
using System.Text.RegularExpressions;
using Engine.Content;
using Engine.Objects;
using Game.Configuration;
using Game.Configuration.Tables;
using Game.Levels;
using Game.Localization;
using Xunit;

namespace Game.Tests.Localization;

public sealed partial class TextTests : IDisposable
{
    private readonly PlayedGame game = new();

    public TextTests() => ConfigurationService.Setup(new JsonConfigurationLoader(new AddressablesConfigurationReader(Environments.Production)));

    [Fact]
    public void EveryLanguageHasEveryTextWithTheSameGaps()
    {
        Dictionary<string, string> english = Read("en");
        IEnumerable<string> asked = typeof(LocalizationKeys).GetProperties(BindingFlags.Static | BindingFlags.Public)
            .Select(static key => ((LocalizedKey)key.GetValue(null)).Key)
            .Concat(KeysInTables())
            .Concat(KeysInTemplates())
            .Concat(Loaded.All<CityLayout>().SelectMany(static city => city.Levels.Select(static level => level.NameToLocalize).Append(city.NameToLocalize)));

        Assert.Empty(asked.Except(english.Keys));
        foreach (string code in ConfigurationService.Get<Languages>().Keys)
        {
            Dictionary<string, string> texts = Read(code);
            Assert.Empty(english.Keys.Except(texts.Keys).Select(key => $"{code}: {key}"));
            Assert.Empty(texts.Where(text => Gaps(text.Value) != Gaps(english[text.Key])).Select(text => $"{code}: {text.Key}"));
        }
    }

    public void Dispose() => game.Dispose();

    private static IEnumerable<string> KeysInTables() =>
    [
        .. ConfigurationService.Get<ProductsLocalization>().Values.Select(static row => row.LocalizationTag),
        .. ConfigurationService.Get<TransactionsLocalization>().Values.Select(static row => row.LocalizationTag),
        .. ConfigurationService.Get<StarRoadPrizes>().Values.Select(static row => row.DisplayNameLocalizedKey),
        .. ConfigurationService.Get<NotificationDefinitions>().Values.SelectMany(static row => new[] { row.Text, row.AndroidTitle, row.AndroidSummary }),
    ];

    private static IEnumerable<string> KeysInTemplates() =>
        ContentFiles.List("", ".json").SelectMany(static path => AuthoredKey().Matches(ContentFiles.ReadText(path)).Select(static key => key.Groups[1].Value));

    private static Dictionary<string, string> Read(string code)
    {
        string path = $"texts/{code}_text.json";
        return ContentNode.Parse(path, ContentFiles.ReadBytes(path)).Members.ToDictionary(static text => text.Key, static text => text.Value.Text);
    }

    private static string Gaps(string text) => string.Concat(Gap().Matches(text).Select(static gap => gap.Value).Order());

    [GeneratedRegex(@"""localizationKey"": ""(\w+)""")]
    private static partial Regex AuthoredKey();

    [GeneratedRegex(@"\{[^}]*\}|<[^>]*>")]
    private static partial Regex Gap();
}
