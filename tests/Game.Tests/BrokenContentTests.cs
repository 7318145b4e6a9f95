using Engine.Content;
using Engine.Interface;
using Engine.Tests.Content;
using Game.Levels;
using Game.Localization;
using Game.Matches;
using Game.States;
using Xunit;

namespace Game.Tests;

/// <summary>A file that cannot be used costs what stands in it, and never leaves a dead screen.</summary>
public class BrokenContentTests
{
    private const string Tables = "configuration/Production/table_";

    public static TheoryData<string> AllTablesAndLevels => [.. FilesIn("configuration/Production"), .. FilesIn("levels")];
    public static TheoryData<string> SomeTemplates => [.. FilesIn("templates").Where(static (_, index) => index % 8 == 0)];
    public static TheoryData<string> SomeAssetFiles => [.. FilesIn("assets").Where(static (_, index) => index % 4 == 0)];

    [Theory]
    [InlineData("levels/TwoGulls.json", true)]
    [InlineData("levels/FirstLight.json", false)]
    [InlineData(Tables + "languages.json", true)]
    [InlineData(Tables + "livesToPlay.json", true)]
    [InlineData(Tables + "midCityRewardLevels.json", true)]
    [InlineData(Tables + "failsCounterSettings.json", true)]
    [InlineData(Tables + "ecl.products.json", null)]
    [InlineData("templates/rewards/star-road/prizes/StarRoadCoins.json", true, """{ "use": "Nothing" }""")]
    public void TheFirstLevelCanBePlayedOrLeadsBack(string broken, bool? canBePlayed, string text = "{ broken")
    {
        using PlayedGame game = new(files: (broken, text));
        game.ExpectErrors("");
        Dismiss(game, until: static () => StateIdentifiers.MainMenuState.IsFocused);
        Assert.NotEqual("ftue_ok", LocalizationService.GetLocalizedText("ftue_ok"));
        game.Play(1);
        game.PressLevel(1);
        game.Play(1);
        game.Press("LevelInfoPopup/Main");
        game.PlayUntil(static () => MatchVariables.Instance.TurnPrepared.Value || StateIdentifiers.GenericErrorPopupState.IsOpen);
        bool isPlayed = !StateIdentifiers.GenericErrorPopupState.IsOpen;
        if (!isPlayed) Dismiss(game, until: static () => StateIdentifiers.MainMenuState.IsOpen);
        Assert.Equal(canBePlayed ?? isPlayed, isPlayed);
        if (game.Errors.Any() || canBePlayed != null) Assert.Contains(game.Errors, error => error.Contains(Path.GetFileName(broken)));
    }

    [Theory(Explicit = true)]
    [MemberData(nameof(AllTablesAndLevels))]
    [MemberData(nameof(SomeTemplates))]
    [MemberData(nameof(SomeAssetFiles))]
    public void WhicheverFileIsBroken(string broken) => TheFirstLevelCanBePlayedOrLeadsBack(broken, null);

    [Fact]
    public void NewContentMendsALevelsSettingsToo()
    {
        using PlayedGame game = new();
        LevelSettings level = LevelFile.GetSettings("TwoGulls");
        ContentFiles.Replace(null, new MemoryContent([("levels/TwoGulls.json", """{ "settings": { "turnConstraints": 77 } }""")]));
        Assert.Equal((77, TargetBallsRuleId.Off), (level.TurnConstraints, level.RulesetIndexer.TargetBallsRule));
    }

    private static IEnumerable<string> FilesIn(string folder)
    {
        string content = Path.Combine(PlayedGame.Repository, "content");
        return Directory.GetFiles(Path.Combine(content, folder), "*.json", SearchOption.AllDirectories)
            .Select(file => Path.GetRelativePath(content, file).Replace('\\', '/')).Order(StringComparer.Ordinal);
    }

    private static void Dismiss(PlayedGame game, Func<bool> until) => game.PlayUntil(() =>
    {
        if (PlayedGame.Find("GenericErrorPopup") is { } popup && popup.GetComponent<CanvasGroup>().Interactable) game.Press("GenericErrorPopup/Main");
        return until();
    });
}
