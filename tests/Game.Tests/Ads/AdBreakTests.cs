/*
 * Checks when a break with a film comes between a match and the map, and that the player always
 * gets on afterwards. Some tests quit a match and run the GoToMap command, others call
 * ShowIfMetRequirements on the placement directly and watch its callback. Whether a break is due
 * depends on the session, the level, the player's group and the group's row in the configuration,
 * so the tests set these up first.
 */
using Engine.Content;
using Engine.Scenes;
using Game.Ads;
using Game.Economy;
using Game.Matches;
using Game.States;
using Game.Tests.Matches;
using Game.Variables.Commands;
using Xunit;
using static Game.Tests.Matches.PlayedMatch;

namespace Game.Tests.Ads;

/// <summary>Films that the player did not choose.</summary>
public sealed class AdBreakTests
{
    /// <summary>
    /// Looked up anew on each use, because each test runs a game of its own.
    /// </summary>
    private static InterstitialAdPlacement Placement => Library.Get<InterstitialAdPlacement>("GameplayInterstitial");

    [Fact]
    public void InAGroupWithBreaksTheFirstMatchEndsInOneAndLaterOnesWhenTheScoreIsReached()
    {
        using PlayedMatch match = new("TwoGulls");
        PlayedGame game = match.Game;
        Player.MaximumUnlockedLevel.Value = 13;
        game.SetPaused(true); // the first session is over
        game.SetPaused(false);
        // Session and level are in order by now, so it is only the player's group that still rules
        // a break out.
        Assert.False(Placement.IsMeetingRequirements());

        AdsService.Instance.SetInterstitialGameplayABTestToAggressive();
        // The elements are evaluated from left to right and each plays a whole match, so the order
        // is part of the test: the first match brings a break, the second does not, the third does
        // again.
        Assert.Equal([true, false, true], [EndsInFilm(), EndsInFilm(), EndsInFilm()]);

        bool EndsInFilm()
        {
            match.Start("TwoGulls");
            Shared.CurrentMatchState.Value = MatchState.Quit;
            Library.Get<Command>("GoToMap").Execute();
            game.Play(1);
            // A break has to be announced within this time, or the match counts as one without.
            // The map must open either way.
            bool isAnnounced = StateIdentifiers.InterstitialADBreakPopupState.IsOpen;
            if (isAnnounced)
            {
                game.TakePicture("ad-break");
                game.PlayUntilShown("AdsTestPopup");
                game.Play(0.2);
                game.Press("AdsTestPopup/Skip");
            }
            game.PlayUntil(static () => StateIdentifiers.SagaMapState.IsOpen);
            Assert.False(StateIdentifiers.InterstitialADBreakPopupState.IsOpen);
            return isAnnounced;
        }
    }

    /// <summary>Whoever shows one without waiting hears of its end, also if there was none.</summary>
    [Theory, InlineData(false), InlineData(true)]
    public void ABreakSaysWhenItIsOver(bool isDue)
    {
        using PlayedGame game = PlayedGame.OnMap();
        if (isDue) AdsService.Instance.UnlockAds();
        bool isOver = false;
        Placement.ShowIfMetRequirements(() => isOver = true, autoHideADBreak: true);
        // With no break due, the callback has run before the call returned. With one due, it must
        // still be outstanding here.
        Assert.Equal(!isDue, isOver);
        game.PlayUntil(() => isOver);
        // The callback was awaited before this press, so it must not depend on the player leaving
        // the film.
        if (isDue) game.PressWhenUsable("AdsTestPopup/Skip");
        game.Play(0.5);
        Assert.False(StateIdentifiers.InterstitialADBreakPopupState.IsOpen);
    }

    [Fact]
    public void AGameThatStartsAnewMeanwhileIsLeftAlone()
    {
        using PlayedMatch match = new("TwoGulls");
        PlayedGame game = match.Game;
        game.SetPaused(true); // the first session is over
        game.SetPaused(false);
        AdsService.Instance.SetInterstitialGameplayABTestToAggressive();
        Player.MaximumUnlockedLevel.Value = 13;
        Shared.CurrentMatchState.Value = MatchState.Quit;
        Library.Get<Command>("GoToMap").Execute();
        game.PlayUntil(static () => StateIdentifiers.InterstitialADBreakPopupState.IsOpen);
        // Counts scenes only from here on, after the way to the map was interrupted by the
        // announcement.
        List<string> scenes = [];
        SceneManager.Loaded += (scene, _) => scenes.Add(scene.Name);
        SceneManager.Load("Loading");
        game.PlayUntil(static () => StateIdentifiers.MainMenuState.IsOpen);
        // Leaves the old break time to act. If it still went on to the map, a second "Map" would
        // stand in the list.
        game.Play(5);
        Assert.Equal(["Loading", "Map"], scenes);
    }

    [Fact]
    public void ABreakThatComesWhileTheShopLoadsBarsNoWay()
    {
        using PlayedGame game = PlayedGame.OnMap();
        AdsService.Instance.UnlockAds();
        // The shop is entered and not waited for, so the break meets it half open. The callback
        // must come all the same, or whoever waits for it would be stuck.
        Library.Get<StateIdentifier>("ShopPopupState").Enter();
        bool isOver = false;
        Placement.ShowIfMetRequirements(() => isOver = true, autoHideADBreak: true);
        game.PlayUntil(() => isOver);
    }

    [Fact]
    public void AFilmThatNeverBeginsDoesNotBarTheWayToTheMap()
    {
        using PlayedMatch match = new("TwoGulls");
        // With no implementation, no film can report its beginning or end, and the map has to open
        // without either.
        AdsSdk.Implementation = null;
        AdsService.Instance.UnlockAds();
        Library.Get<Command>("GoToMap").Execute();
        match.Game.PlayUntil(static () => StateIdentifiers.SagaMapState.IsOpen);
    }

    [Fact]
    public void AGroupsRowSaysWhoHasBreaks()
    {
        (string Row, bool HasBreaks)[] cases =
        [
            (""" "countryAvailability": "GB,us" """, true), (""" "countryAvailability": "FR, US" """, false), (""" "countryAvailability": "," """, true),
            (""" "availableOnPlatform": "IPhonePlayer, Android" """, true), (""" "availableOnPlatform": "" """, false),
            (""" "disabledForPayers": true """, false), (""" "dontShowOnFirstSession": true """, false), (""" "minimumLevel": 1 """, false),
        ];
        IEnumerable<string> rows = cases.Select(static (one, i) => $$"""{ "key": "{{i}}", "enabled": true, {{one.Row}} }""");
        using PlayedGame game = PlayedGame.OnMap(("configuration/Production/table_interstitialAdPlacementsConfigs.json", $"[{string.Join(',', rows)}]"));
        // The country arrives some time after the start, and the first rows cannot be judged
        // without it.
        game.PlayUntil(static () => AdsService.Instance.UserCountry != null);
        Assert.True(AdsService.Instance.CanDisplayInterstitial());
        // Makes the player a payer for the "disabledForPayers" row. The wait below lasts until the
        // purchase has taken effect.
        _ = EconomyWrapper.PerformTransaction("shop_coins_handful");
        game.PlayUntilShown("StoreSheet");
        game.Frame();
        game.Press("StoreSheet/Buy");
        game.PlayUntil(static () => !AdsService.Instance.CanDisplayInterstitial());

        Assert.All(cases, static (one, i) =>
        {
            Placement.SetDebugABTest($"{i}");
            Assert.Equal(one.HasBreaks, Placement.IsMeetingRequirements());
        });
    }
}
