/*
 * Checks that translated texts agree with each other and with what asks for them. Keys come from
 * the key class, configuration tables, content files and city layouts; they must exist in English,
 * and English then measures the other languages. Two more checks search the font for missing
 * characters and authored content for untranslated wording. The last one plays a game to the map,
 * changes the language and compares label texts. The game and the configuration are set up anew
 * for each test.
 */
using System.Reflection;
using System.Text.RegularExpressions;
using Engine.Content;
using Engine.Interface;
using Engine.Objects;
using Engine.Text;
using Game.Configuration;
using Game.Configuration.Tables;
using Game.Levels;
using Game.Localization;
using Game.UI.Popups;
using SkiaSharp;
using Xunit;

namespace Game.Tests.Localization;

public sealed partial class TextTests : IDisposable
{
    private readonly PlayedGame game = new();

    public TextTests() => ConfigurationService.Setup(new JsonConfigurationLoader(new AddressablesConfigurationReader(Environments.Production)));

    [Fact]
    public void EveryLanguageHasEveryTextWithTheSameGaps()
    {
        Dictionary<string, string> english = LookSurvey.TextsOf("en");
        IEnumerable<string> asked = typeof(LocalizationKeys).GetProperties(BindingFlags.Static | BindingFlags.Public)
            .Select(static key => ((LocalizedKey)key.GetValue(null)).Key)
            .Concat(KeysInTables())
            .Concat(KeysInTemplates())
            .Concat(Loaded.All<CityLayout>().SelectMany(static city => city.Levels.Select(static level => level.NameToLocalize).Append(city.NameToLocalize)));

        Assert.Empty(asked.Except(english.Keys));
        foreach (string code in ConfigurationService.Get<Languages>().Keys)
        {
            Dictionary<string, string> texts = LookSurvey.TextsOf(code);
            Assert.Empty(english.Keys.Except(texts.Keys).Select(key => $"{code}: {key}"));
            // A gap is a placeholder or a tag, and a translation must have the same ones as
            // English. A key that English lacks makes the lookup throw, so a surplus key fails the
            // test too.
            Assert.Empty(texts.Where(text => Gaps(text.Value) != Gaps(english[text.Key])).Select(text => $"{code}: {text.Key}"));
        }
    }

    /// <summary>A machine that has fonts would hide the lack of a character, and one without shows a box.</summary>
    [Theory]
    [InlineData("en")]
    [InlineData("es")]
    public void TheGamesFontHasEveryCharacter(string language)
    {
        SKTypeface font = Font.Default.TypefaceFor(400, slanted: false);
        IEnumerable<char> shown = LookSurvey.TextsOf(language).Values.SelectMany(static text => text).Distinct();
        Assert.Equal("", string.Concat(shown.Where(character => character >= ' ' && !DeviceFonts.Has(font, character))));
    }

    /// <summary>
    /// Files are read line by line, so the whitespace before a "LocalizedText" is folded first. A
    /// component named on the line below a text then counts as standing beside it, and the text is
    /// let through.
    /// </summary>
    [Fact]
    public void NothingIsAuthoredInOneLanguageOnly() => Assert.Empty(
        from path in ContentFiles.List("templates/", ".json").Concat(ContentFiles.List("scenes/", ".json"))
        from line in Regex.Replace(ContentFiles.ReadText(path), @"\s+(?=""LocalizedText)", " ").Split('\n')
        where AuthoredText().IsMatch(line) && !line.Contains("LocalizedText")
        select $"{path}: {line.Trim()}");

    [Fact]
    public void WhatIsShownFollowsThePlayersLanguage()
    {
        game.PlayToMap();
        foreach (string popup in new[] { "InfoPopup", "VersionUpdatePopup", "ExitConfirmationPopup" }) Popup.Open(Templates.Get(popup).GetComponent<Popup>());
        game.Play(0.5);
        Dictionary<Label, string> shown = Loaded.All<Label>().Where(static label => label.IsActiveAndEnabled && Word().IsMatch(label.Text))
            .ToDictionary(static label => label, static label => label.Text);
        // The lower bound keeps the last check from passing on an almost empty screen.
        Assert.InRange(shown.Count, 10, 100);

        Task<LanguageChangeResult> change = LocalizationService.ChangeLanguageAsync("ar");
        game.PlayUntil(() => change.IsCompleted);
        Assert.Empty(shown.Where(static label => label.Key.Text == label.Value).Select(static label => label.Value));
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

    /// <summary>
    /// Sorting lets a translation reorder its gaps: "{1} of {0}" and "{0}/{1}" both give "{0}{1}".
    /// </summary>
    private static string Gaps(string text) => string.Concat(Gap().Matches(text).Select(static gap => gap.Value).Order());

    [GeneratedRegex(@"""localizationKey"": ""(\w+)""")]
    private static partial Regex AuthoredKey();

    [GeneratedRegex(@"""text"": ""[^""#@]*\p{L}{2}")]
    private static partial Regex AuthoredText();

    [GeneratedRegex(@"\p{L}{2}")]
    private static partial Regex Word();

    [GeneratedRegex(@"\{[^}]*\}|<[^>]*>")]
    private static partial Regex Gap();
}
