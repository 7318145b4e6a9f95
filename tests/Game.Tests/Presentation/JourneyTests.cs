/*
 * Follows a player from the map through the level popup to the table, the win popup and back. One
 * test runs two games in turn on the same progress folder, so that the second has to read what the
 * first has stored. The first is disposed before the second starts.
 */
using Engine.Hosting;
using Engine.Interface;
using Game.Matches;
using Game.States;
using Game.Tests.Map;
using Game.Tests.Matches;
using Xunit;

using static Game.Tests.Matches.PlayedMatch;

namespace Game.Tests.Presentation;

/// <summary>The way from the map to a table and on, as a player presses it.</summary>
public sealed class JourneyTests : IDisposable
{
    /// <summary>
    /// xUnit builds a new instance of the class for each test case, so each gets an empty folder of
    /// its own, which Dispose deletes afterwards.
    /// </summary>
    private readonly string progress = Directory.CreateTempSubdirectory("one-old-cue-journey-").FullName;

    [Fact]
    public void AWonLevelOpensTheNextAndKeepsItsStars()
    {
        using (PlayedGame game = new(progress))
        {
            game.PlayToMap();
            game.PressLevel(2);
            game.Play(0.3);
            Assert.Null(PlayedGame.Find("LevelInfoPopup")); // still locked
            game.TakePicture("map");

            PlayLevel(game, 1);
            // The match is won by a direct call without a shot, so the score and the three stars
            // do not depend on play.
            GameplayService.Instance.CurrentMatch.WinMatch();
            game.Play(2);
            Assert.Equal("100 000", TextOf("WinPopup/Score"));
            game.TakePicture("win");
            game.Press("WinPopup/Main");
            game.PlayUntilShown("StarRoadButton/Collect");
            game.PlayUntilFree(); // no card covers the prize
            game.PressLevel(2);
            game.Play(0.3);
            Assert.Equal("Two Gulls", TextOf("LevelInfoPopup/Name"));
            game.TakePicture("level");
            Assert.Empty(game.Errors);
        }
        using PlayedGame later = new(progress);
        // From here on, everything shown comes from the stored progress: the prize still waiting,
        // the third star of level 1 and the open level 2.
        later.PlayToMap();
        Assert.NotNull(PlayedGame.Find("StarRoadButton/Collect")); // three stars are the first prize
        later.PressLevel(1);
        later.PlayUntilFree();
        Assert.Equal(1, PlayedGame.Find("LevelInfoPopup/ThirdStar/Star").GetComponent<CanvasGroup>().Alpha);
        later.Press("LevelInfoPopup/Close");
        later.Play(0.3);
        PlayLevel(later, 2);
    }

    /// <summary>
    /// Where a next stop is offered, a separate map button stands beside it. Where the main button
    /// leads to the map itself, that second button must be missing. Escape leads to the map in both
    /// cases.
    /// </summary>
    [Theory]
    [InlineData("Stargazer", "Next stop", true)]
    [InlineData("OneOldCue", "To the map", false)]
    public void AfterTheLastLevelNoNextStopIsPromised(string level, string promise, bool hasMapBesideIt)
    {
        using PlayedMatch match = new(level);
        PlayedMatch.Match.WinMatch();
        match.Game.PlayUntilUsable("WinPopup/Main");
        match.Game.TakePicture($"win-{level}");
        Assert.Equal((promise, hasMapBesideIt), (TextOf("WinPopup/Main/Label"), PlayedGame.Find("WinPopup/Map") != null));
        match.Game.PressKey(Key.Escape);
        match.Game.PlayUntil(static () => StateIdentifiers.MainMenuState.IsOpen);
    }

    public void Dispose() => Directory.Delete(progress, true);

    /// <summary>
    /// Needs the map in view and the level unlocked, since pressing a locked one opens no popup.
    /// Returns one second after the first turn is ready.
    /// </summary>
    private static void PlayLevel(PlayedGame game, int number)
    {
        game.PressLevel(number);
        game.PlayUntilFree();
        game.Press("LevelInfoPopup/Main");
        game.PlayUntil(static () => Shared.TurnPrepared.Value);
        game.Play(1);
    }

    /// <summary>
    /// Find gives null for a path that is not on screen, so a missing label fails the test with an
    /// exception here.
    /// </summary>
    private static string TextOf(string path) => PlayedGame.Find(path).GetComponent<Label>().Text;
}
