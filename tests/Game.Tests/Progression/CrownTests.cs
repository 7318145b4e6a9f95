/*
 * Checks that winning a level at the first try earns a crown, and how the game announces and shows
 * it. Each test brings a Traveller to a chosen level, starts matches there and ends them by
 * calling WinMatch or LoseMatch. The crown travels from the banner at the table to the overlay and
 * then to the level's launcher on the map, so the checks follow that order.
 */
using Engine.Content;
using Engine.Interface;
using Engine.Objects;
using Game.Accounts.Prompts;
using Game.Progression.Crowns;
using Game.Progression.StarRoad;
using Game.States;
using Game.Tests.Matches;
using Game.Variables;
using Xunit;

namespace Game.Tests.Progression;

public sealed class CrownTests
{
    /// <summary>
    /// True once the banner has slid fully in, at exactly zero; while it moves or is missing this
    /// is false.
    /// </summary>
    private static bool IsBannerIn => PlayedGame.Find("CrownReminder/Slider") is { Transform: UIRect { AnchoredPosition.Y: 0 } };

    [Fact]
    public void AFirstTryIsAnnouncedAndItsWinCrownsTheLevelUndisturbed()
    {
        using Traveller player = new([.. Enumerable.Repeat(1, 12)]);
        PlayedGame game = player.Game;
        _ = new PlayedMatch(game, null);
        game.PlayUntil(static () => IsBannerIn);
        game.TakePicture("crown-banner");
        game.Play(3.6);
        Assert.True(IsBannerIn);
        // The banner still stands after 3.6 seconds and must be gone by 4.2.
        game.Play(0.6);
        Assert.Null(PlayedGame.Find("CrownReminder"));

        // Reaches the last score threshold before the win, so the level gives its full stars.
        PlayedMatch.Shared.CurrentScore.Value = PlayedMatch.Shared.CurrentLevel.Value.ScoreProgression[^1];
        PlayedMatch.Match.WinMatch();
        player.Press("WinPopup/Main");
        game.PlayUntil(static () => PlayedGame.Find("CrownRewardOverlay")?.GetComponent<CanvasGroup>().Alpha > 0);
        Assert.Equal(Library.Get<IntVariable>("TotalStars").Value, Loaded.First<StarRoadButton>().TotalStarsWon); // no star flies behind the curtain
        Loaded.First<SuggestFacebookLogin>().ShowConnectWithFacebookPopup();
        game.Play(1.7);
        // The popup asked for during the reward has to wait; it gets the focus only at the end,
        // after the crown is on the map.
        Assert.False(StateIdentifiers.FacebookUpgradeState.IsOpen);
        game.TakePicture("crown-reward");
        Assert.Equal("13", PlayedGame.TextOf("CrownRewardOverlay/Number"));
        Assert.Equal(0, Crown().Alpha);
        game.PlayUntilGone("CrownRewardOverlay");
        game.Play(0.5);
        Assert.Equal(1, Crown().Alpha);
        Assert.Null(PlayedGame.Find("Level Launcher: 13/Crown"));
        game.PlayUntil(static () => StateIdentifiers.FacebookUpgradeState.IsFocused);

        // Launchers count from zero, so number 12 is the level that the overlay calls 13.
        static CanvasGroup Crown() => PlayedGame.Find("Level Launcher: 12/Crown").GetComponent<CanvasGroup>();
    }

    [Fact]
    public void CrownsBeginAtTheirLevelAndATryBeginsWithItsFirstShot()
    {
        using Traveller player = new([.. Enumerable.Repeat(1, 11)]);
        PlayedMatch match = new(player.Game, "CrowdedQuay");
        Assert.False(CrownsService.Instance.IsCurrentMatchCrownWorth);

        match.Start("TheHarbourMaster");
        player.Game.PlayUntil(static () => IsBannerIn);
        match.Start("TheHarbourMaster"); // left before a shot, with the banner still in
        Assert.True(CrownsService.Instance.IsCurrentMatchCrownWorth);
        // This loss uses up the first try. After the restart there must be no banner, and a win
        // brings no crown.
        PlayedMatch.Match.LoseMatch();
        player.Game.Play(5);

        player.ComeBackAfterCrash();
        _ = new PlayedMatch(player.Game, "TheHarbourMaster");
        Assert.Null(PlayedGame.Find("CrownReminder"));
        PlayedMatch.Match.WinMatch();
        Assert.Equal(0, CrownsService.Instance.TotalEarnedCrowns);
    }
}
