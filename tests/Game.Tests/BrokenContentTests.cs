/*
 * Spoils content files in many ways and checks that the player still gets to play or is led back
 * to the map. A fault comes in by one of two ways: PlayedGame gets the bad file at its start, or
 * ContentFiles.Replace brings it into a running game, as a release would. PlayFirstLevel then
 * walks from the map into the first level and judges the outcome, while Dismiss presses away the
 * error popups on the way. The explicit theories take their file names from the content folder and
 * run only on demand.
 */
using System.Text.RegularExpressions;
using Engine.Content;
using Engine.Interface;
using Engine.Tests.Content;
using Game.Levels;
using Game.Localization;
using Game.Matches;
using Game.States;
using Game.Tests.Map;
using Game.Tests.Road;
using Xunit;

namespace Game.Tests;

/// <summary>A file that cannot be used costs what stands in it, and never leaves a dead screen.</summary>
public class BrokenContentTests
{
    private const string Tables = "configuration/Production/table_";

    public static TheoryData<string> AllTablesAndLevels => [.. FilesIn("configuration/Production"), .. FilesIn("levels")];
    /// <summary>
    /// Every eighth file, and below every fourth, keeps the run short. FilesIn sorts by ordinal
    /// value, so the choice is the same on each machine as long as no file is added or removed.
    /// </summary>
    public static TheoryData<string> SomeTemplates => [.. FilesIn("templates").Where(static (_, index) => index % 8 == 0)];
    public static TheoryData<string> SomeAssetFiles => [.. FilesIn("assets").Where(static (_, index) => index % 4 == 0)];

    /// <summary>
    /// canBePlayed says whether the level must open (true) or must lead back with an error popup
    /// (false). Null accepts either, as for the file of products.
    /// </summary>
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
        PlayFirstLevel(game, broken, canBePlayed);
    }

    [Theory(Explicit = true)]
    [MemberData(nameof(AllTablesAndLevels))]
    public void WhicheverFileIsBroken(string broken) => TheFirstLevelCanBePlayedOrLeadsBack(broken, null);

    [Theory(Explicit = true)]
    [MemberData(nameof(SomeTemplates))]
    [MemberData(nameof(SomeAssetFiles))]
    public void WhicheverFileAReleaseBreaks(string broken)
    {
        using PlayedGame game = new();
        // The game has started with good content, so this tests the change to a broken file and
        // not a start with it.
        ContentFiles.Replace(null, new MemoryContent((broken, "{ broken")));
        PlayFirstLevel(game, broken, null);
    }

    /// <summary>
    /// Each case swaps one piece of a real file for an extreme: a coordinate or count at the limit
    /// of an int, a distance or number of slices of 0, or an XML declaration before the picture.
    /// </summary>
    [Theory]
    [InlineData("templates/tours/Tour1/Tour1_Path.json", "5340,", "2147483647,")]
    [InlineData("templates/tours/Tour1/Tour1_Path.json", "4995,", "2147483647,")]
    [InlineData("templates/map/scenery/TourPath.json", "\"MapTrail\": {", "\"MapTrail\": { \"pieceDistance\": 0,")]
    [InlineData("assets/map/tours.json", "\"numberOfSlices\": 8", "\"numberOfSlices\": 2147483647")]
    [InlineData("assets/map/tours.json", "\"numberOfSlices\": 8", "\"numberOfSlices\": 0")]
    [InlineData("templates/tables/TableStandard.json", "\"outline\": [[-127, 63.5], [0,", "\"outline\": [[-127, 63.5], [2147483647,")]
    [InlineData("templates/tables/TableStandard.json", "[-136.9, 64.1]", "[-2147483647, 64.1]")]
    [InlineData("pictures/sight.svg", "<svg", "<?xml version=\"1.0\" encoding=\"utf-8\"?>\n<svg")]
    public void AnOddDetailLeavesMapAndTableInUse(string file, string right, string wrong)
    {
        string text = File.ReadAllText(Path.Combine(PlayedGame.Repository, "content", file));
        // If the file no longer held this piece, Replace would change nothing and the test would
        // pass on intact content.
        Assert.Contains(right, text);
        using PlayedGame game = new(files: (file, text.Replace(right, wrong)));
        game.ExpectErrors("Slice not found", "could not be loaded");
        game.PlayToMap();
        game.PressLevel(1);
        game.Play(1);
        game.Press("LevelInfoPopup/Main");
        game.PlayUntil(static () => MatchVariables.Instance.TurnPrepared.Value);
        game.TakePicture("odd-detail");
    }

    [Fact]
    public void NewContentMendsALevelsSettingsToo()
    {
        using PlayedGame game = new();
        // Fetched before the new content arrives and read after it, so an object that others
        // already hold has to show the new values.
        LevelSettings level = LevelFile.GetSettings("TwoGulls");
        ContentFiles.Replace(null, new MemoryContent([("levels/TwoGulls.json", """{ "settings": { "turnConstraints": 77 } }""")]));
        Assert.Equal((77, TargetBallsRuleId.Off), (level.TurnConstraints, level.RulesetIndexer.TargetBallsRule));
    }

    /// <summary>
    /// The three cases are a missing template, a null inside a position, and a number written as
    /// text. None may take effect, not even in part.
    /// </summary>
    [Theory]
    [InlineData("\"use\": \"Ball3\"", "\"use\": null")]
    [InlineData("[-108, 45]", "[-108, null]")]
    [InlineData("\"turnConstraints\": 10", "\"turnConstraints\": \"10\"")]
    public void ALevelThatAReleaseSpoilsStaysAsItWas(string right, string wrong)
    {
        const string level = "levels/FirstLight.json";
        using PlayedGame game = new();
        game.ExpectErrors(level);
        string text = ContentFiles.ReadText(level);
        Assert.Contains(right, text);
        // After this the level must still give its former 10 turns and the former place of its
        // fourth ball, (-108, 45), whichever of the two was spoiled.
        ContentFiles.Replace(null, new MemoryContent((level, text.Replace(right, wrong))));
        Assert.Equal(10, LevelFile.GetSettings("FirstLight").TurnConstraints);
        Assert.Equal(new(-108, 45, 0), LevelFile.ReadLayout("FirstLight").Balls[3].Transform.Position);
    }

    /// <summary>Code takes some items by their place or name, and must do without them or have the former ones.</summary>
    [Theory]
    [InlineData("assets/audio.json", "entries", 8)]
    [InlineData("assets/core/services.json", "services", 1)]
    [InlineData("assets/match/rules.json", "ballSpawnRules", 0)]
    [InlineData("templates/popups/match/WinPopup.json", "starSounds", 1)]
    [InlineData("templates/map/LevelLauncher.json", "starUnlockSounds", 1)]
    public void AListThatAReleaseCutsShortBarsNoWay(string file, string list, int left)
    {
        using PlayedGame game = new();
        game.ExpectErrors("");
        string text = ContentFiles.ReadText(file);
        string cut = Regex.Replace(text, $"(?<=\"{list}\": \\[)[^]]*", items => string.Join(',', items.Value.Split(',').Take(left)));
        // Makes sure that the list was found and was longer than what is left of it.
        Assert.NotEqual(text, cut);
        ContentFiles.Replace(null, new MemoryContent((file, cut)));
        game.StartAt(1);
        Wayfarer wayfarer = new(1) { RestsAt = int.MaxValue };
        game.Follow(wayfarer, static () => Wayfarer.CanShoot);
        MatchVariables.Instance.CurrentScore.Value = 20000;
        // The match is won by a call and not by play, so the test reaches the win popup and the
        // map after it, where the shortened sounds are used, without depending on shots.
        GameplayService.Instance.CurrentMatch.WinMatch();
        wayfarer.RestsAt = 2;
        game.Follow(wayfarer, () => wayfarer.IsResting);
        // Messages about the missing items are allowed, an exception is not.
        Assert.DoesNotContain(game.Errors, static error => error.Contains("Exception"));
    }

    private static void PlayFirstLevel(PlayedGame game, string broken, bool? canBePlayed)
    {
        game.ExpectErrors("");
        Dismiss(game, until: static () => StateIdentifiers.MainMenuState.IsFocused);
        // A text that cannot be found would come out as its own key. This holds even when the file
        // of languages is the broken one.
        Assert.NotEqual("ftue_ok", LocalizationService.GetLocalizedText("ftue_ok"));
        game.Play(1);
        game.PressLevel(1);
        game.Play(1);
        game.Press("LevelInfoPopup/Main");
        // Waits for whichever comes first, the table ready for a shot or the error popup, so that
        // a refused level does not wait in vain.
        game.PlayUntil(static () => MatchVariables.Instance.TurnPrepared.Value || StateIdentifiers.GenericErrorPopupState.IsOpen);
        bool isPlayed = !StateIdentifiers.GenericErrorPopupState.IsOpen;
        // A level that cannot be played must not leave the player on the popup: pressing it away
        // has to bring the map back.
        if (!isPlayed) Dismiss(game, until: static () => StateIdentifiers.MainMenuState.IsOpen);
        // With null the result is compared with itself, so either outcome passes.
        Assert.Equal(canBePlayed ?? isPlayed, isPlayed);
        // The error must name the broken file. Where the outcome is left open, this is asked only
        // if there was an error at all, since the first level may never touch that file.
        if (game.Errors.Any() || canBePlayed != null) Assert.Contains(game.Errors, error => error.Contains(Path.GetFileName(broken)));
    }

    /// <summary>
    /// Gives paths relative to the content folder with forward slashes, in the form that the tests
    /// hand to PlayedGame and ContentFiles.
    /// </summary>
    private static IEnumerable<string> FilesIn(string folder)
    {
        string content = Path.Combine(PlayedGame.Repository, "content");
        return Directory.GetFiles(Path.Combine(content, folder), "*.json", SearchOption.AllDirectories)
            .Select(file => Path.GetRelativePath(content, file).Replace('\\', '/')).Order(StringComparer.Ordinal);
    }

    /// <summary>
    /// Runs again and again until the wished state is reached, so several popups in a row are
    /// pressed away too. The button is pressed only while the popup is interactable.
    /// </summary>
    private static void Dismiss(PlayedGame game, Func<bool> until) => game.PlayUntil(() =>
    {
        if (PlayedGame.Find("GenericErrorPopup") is { } popup && popup.GetComponent<CanvasGroup>().Interactable) game.Press("GenericErrorPopup/Main");
        return until();
    });
}
