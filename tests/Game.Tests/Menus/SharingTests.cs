/*
 * Checks the lives that a player earns by sharing the game through the popup reached from the
 * lives wallet. Message and Link are two ways to share, each with its own daily reward, and a
 * reward needs a missing life. The tests therefore take lives away first, then press Send and
 * compare the amount with the clipboard and the texts.
 */
using Engine.Hosting;
using Engine.Interface;
using Game.Economy.Lives;
using Game.Tests.Analytics;
using Xunit;
using static Game.Tests.Menus.MenuPlay;

namespace Game.Tests.Menus;

public sealed class SharingTests
{
    private const string Popup = "ShareWithFriendsPopup";

    private static LivesService Lives => LivesService.Instance;

    [Fact]
    public void EachAppBringsALifeOnceADayAndOnlyWhenOneIsMissing()
    {
        using PlayedGame game = StartOnMap(null, new() { ["Address.website"] = "https://games.test/cue" });
        Lives.SubtractLife();
        OpenFromTheLives(game);
        game.TakePicture("share");
        game.Press("Message/Send");
        Assert.Contains("one old cue", game.Host.Clipboard);
        Assert.NotNull(PlayedGame.Find("Message/FlyingHeart"));
        // The life taken above left 4, and the reward makes it 5 again.
        Assert.Equal((5, "Thank you!"), (Lives.LivesAmount, PlayedGame.TextOf("Message/Reward")));
        // The buttons follow the full lives only with the next frame.
        game.Frame();
        Assert.False(PlayedGame.IsUsable("Link/Send"));

        // Now 2 lives are left and a reward would fit, but Message has already given today's, so
        // its second press must leave the 2.
        Lives.SubtractLives(3, allowBellowZero: false, forceResetTimer: false);
        game.Frame();
        game.Press("Message/Send");
        Assert.Equal(2, Lives.LivesAmount);
        Assert.Equal(["impression -", "click WhatsApp"], Collected.Flush("share_links").Select(static one => one.Say("action", "provider")).Distinct());

        Reopen(game);
        Assert.Equal("One life a day", PlayedGame.TextOf("Message/Reward"));
        // Link has not been rewarded today and brings 2 to 3.
        game.Press("Link/Send");
        Assert.Equal((3, "https://games.test/cue/"), (Lives.LivesAmount, game.Host.Clipboard));
        game.Play(1.3);
        game.TakePicture("share-thanks");

        // A day refills the lives and renews the reward. One life must go again, or there would be
        // nothing to earn.
        game.Host.Advance(TimeSpan.FromHours(24).TotalSeconds);
        game.PlayUntil(static () => Lives.IsFull);
        Lives.SubtractLife();
        Reopen(game);
        Assert.StartsWith("+1", PlayedGame.TextOf("Message/Reward"));
    }

    [Fact]
    public void AnAppThatIsNotInstalledCannotBePressed()
    {
        using PlayedGame game = StartOnMap(null, new() { ["Sharing.installed"] = "false" });
        Lives.SubtractLife();
        OpenFromTheLives(game);
        game.Press("Link/Send");
        game.TakePicture("share-missing");
        Assert.False(PlayedGame.Find("Link/Send").GetComponent<Button>().Interactable);
        // The failed press brings no life, so 4 remain, and it copies nothing.
        Assert.Equal((4, ""), (Lives.LivesAmount, game.Host.Clipboard));
    }

    private static void OpenFromTheLives(PlayedGame game)
    {
        game.Open("LivesPlate/Plus", "LivesWalletPopup");
        game.Open("LivesWalletPopup/ShareButton", Popup);
        game.PlayUntilGone("LivesWalletPopup");
    }

    private static void Reopen(PlayedGame game)
    {
        game.PressKey(Key.Escape);
        game.PlayUntilGone(Popup);
        OpenFromTheLives(game);
    }
}
