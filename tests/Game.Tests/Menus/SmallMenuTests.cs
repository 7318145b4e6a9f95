/*
 * Covers three small, separate pieces: the sorting of the credits, the sliding of menu controls
 * and the filter for addresses opened outside the game. The first calls a plain function, the
 * second runs a bare engine with a template of its own, and the third needs a whole game with its
 * host.
 */
using System.Numerics;
using Engine.Content;
using Engine.Objects;
using Engine.Running;
using Engine.Tests;
using Game.Menus;
using Xunit;

namespace Game.Tests.Menus;

public sealed class SmallMenuTests
{
    /// <summary>
    /// Lines beginning with # stay where they are and divide the rest into groups. "B, A" becomes
    /// "A, B" and "D, c" becomes "c, D", so case does not count; empty lines and both kinds of line
    /// end disappear.
    /// </summary>
    [Fact]
    public void CreditsKeepTheirTitlesInPlaceAndSortTheNamesBetween() =>
        Assert.Equal(["A", "B", "#Title", "c", "D", "##Last"], CreditsPopup.SortCredits("B\r\nA\n\n#Title\r\nD\nc\n##Last\n"));

    [Fact]
    public void ControlsSlideOutAndComeBackToTheirPlaces()
    {
        using TestRun run = new(("templates/Menu.json", """
            { "size": [10, 10], "position": [30, 40], "PointerArea": {},
              "MainMenuItemsAnimationsManager": {}, "MainMenuMovableItem": { "offscreenPositionDeltaFactor": [0, -1] } }
            """));
        SceneObject menu = EngineObject.Instantiate(Templates.Get("Menu"));
        MainMenuMovableItem item = menu.GetComponent<MainMenuMovableItem>();
        List<string> heard = [];
        item.OnStartEvent += direction => heard.Add($"start {direction}");
        item.OnCompleteEvent += direction => heard.Add($"end {direction}");

        menu.GetComponent<MainMenuItemsAnimationsManager>().PlayOutAnimation(2);
        Play(0.4);
        // The slide begins with a delay: after 0.4 seconds not even the start has been reported,
        // yet after one second it has ended.
        Assert.Empty(heard);
        Play(0.6);
        // The factor -1 moves the control down only: 40 - 500 = -460, while x stays 30.
        Assert.Equal(new Vector2(30, -460), item.UIRect.AnchoredPosition);
        menu.GetComponent<MainMenuItemsAnimationsManager>().PlayInAnimation(2);
        Play(1);
        Assert.Equal(new Vector2(30, 40), item.UIRect.AnchoredPosition);
        Assert.Equal(["start Out", "end Out", "start In", "end In"], heard);

        void Play(double seconds)
        {
            // Sixty frames make a second, so 0.4 seconds are 24 frames.
            for (int i = 0; i < seconds * 60; i++) run.Frame();
        }
    }

    [Fact]
    public void OnlyHarmlessAddressesLeaveTheGame()
    {
        using PlayedGame game = new(settings: new() { ["Address.schemes"] = "market, chat" });
        string[] allowed = ["https://games.test/a?b=c", "mailto:help@games.test", "chat://send/hello"];
        // The last one shows that https alone is not enough. "chat" passes only because the
        // settings above name it, with a space after the comma.
        string[] refused = [null, "", "--help", "/usr/bin/true", "file:///etc/passwd", "javascript:alert(1)", "https://one-old-cue.example/rate"];
        foreach (string address in refused.Concat(allowed)) Application.OpenAddress(address);

        Assert.Equal(allowed, game.Host.OpenedAddresses.Select(static opened => opened.AbsoluteUri));
        Assert.NotNull(PlayedGame.Find("StandInToast"));
    }
}
