using System.Numerics;
using Engine.Content;
using Engine.Hosting;
using Engine.Interface;
using Engine.Objects;
using Engine.Running;
using Game.Ads;
using Game.Ads.Consent;
using Game.Core.Clocks;
using Game.Economy;
using Game.Economy.Lives;
using Game.Matches;
using Game.States;
using Game.Tests.Matches;
using Game.UI.Popups;
using Game.Variables;
using Services.StandIns;
using Xunit;
using static Game.Tests.Matches.PlayedMatch;

namespace Game.Tests.Ads;

/// <summary>Films that the player chooses to watch.</summary>
public sealed class FilmTests
{
    [Fact]
    public void OutOfTurnsAFinishedFilmGivesAShotAndEveryOtherWayLeadsToTheUsualOffer()
    {
        using PlayedMatch match = On("", """{ "use": "Ball1", "position": [60, 30] }""", turns: 1);
        PlayedGame game = match.Game;
        // Announced beforehand because one of the ways below lets the film fail, which logs this
        // error.
        game.ExpectErrors("The out_of_turns ad did not finish due to an error.");
        QualifyForFilms(game);
        game.PlayUntil(static () => GDPRService.Instance.CanAnswerTargetedAdConsent);
        // A player who still has extra shots is not offered the film, so all of them are taken
        // away.
        Player.Wallet.ExtraShots.Debit(Player.Wallet.ExtraShots.Value);

        match.Shoot(new(-100, 0), 0.1f);
        game.Play(3);
        Assert.Equal("7 s", PlayedGame.Find("OutOfTurnsAdPopup/Seconds").GetComponent<Label>().Text);
        game.TakePicture("out-of-turns-film");
        game.Press("OutOfTurnsAdPopup/Prize");
        // The first film raises the question about targeted ads. Declining it must still start the
        // film.
        game.PlayUntilUsable("TargetedAdsConsentPopup/Decline");
        Watch(game, "TargetedAdsConsentPopup/Decline");
        game.Play(2);
        game.TakePicture("test-film");
        _ = TimeManager.Instance; // which sets time going again when the player comes back
        game.SetPaused(true);
        game.SetPaused(false);
        // A return from the background in the middle of a film must not set the match's time going
        // behind it.
        Assert.Equal(0, Time.Scale);
        game.PlayUntil(static () => State == MatchState.Ongoing);
        game.Play(0.5);
        // The match began with a single turn and that was shot, so the one remaining here is the
        // film's reward.
        Assert.Equal(1, Shared.CurrentRuleset.Value.TurnRule.RemainingTurns);
        Assert.True(StateIdentifiers.GameplayState.IsFocused);

        // Five ways to go without the reward: letting the countdown pass, closing, the back key,
        // and a film skipped or failed. Each must end in the usual offer with the match still lost
        // and time running again.
        Action[] otherWays =
        [
            () => game.Play(10),
            () => game.Press("OutOfTurnsAdPopup/Close"),
            () => game.PressKey(Key.Escape),
            () => Watch(game, "OutOfTurnsAdPopup/Main", thenPress: "Skip"),
            () => Watch(game, "OutOfTurnsAdPopup/Main", thenPress: "Fail"),
        ];
        foreach (Action way in otherWays)
        {
            RunOutOfTurns();
            way();
            game.Play(0.6);
            Assert.Equal("OutOfTurnsState", StateMachine.Instance.FocusedState.Name);
            Assert.Equal((MatchState.LossOutOfTurns, 1f), (State, Time.Scale));
        }
        Assert.Equal(4, Library.Get<IntVariable>("OutOfTurnsAdsLeft").Value);

        // Who reaches for the film just too late buys nothing, but can a moment later.
        RunOutOfTurns();
        // Notes where the film's button lies while its popup is still open. The same spot is
        // pressed later, when the usual offer has taken its place.
        Vector2 watch = PlayedGame.PlaceOf(PlayedGame.Find("OutOfTurnsAdPopup/Main"));
        long coins = Player.Wallet.Coins.Value;
        game.PlayUntil(static () => PlayedGame.Find("OutOfTurnsPopup") != null, 15);
        // The first press, 0.6 seconds after the offer appears, must cost nothing. The second,
        // another 0.6 seconds later, buys and lets the match go on.
        foreach (bool isMeant in (bool[])[false, true])
        {
            game.Play(0.6);
            // A drag without distance or frames is a plain press at that spot.
            game.Drag(watch, Vector2.Zero, frames: 0);
            Assert.Equal(isMeant, Player.Wallet.Coins.Value < coins);
        }
        game.PlayUntil(static () => State == MatchState.Ongoing);

        // Once the film is asked for, the back key does not cost its reward.
        RunOutOfTurns();
        game.Press("OutOfTurnsAdPopup/Main");
        game.PressKey(Key.Escape);
        game.PlayUntil(static () => State == MatchState.Ongoing);

        void RunOutOfTurns()
        {
            // Starts the level again and loses it directly instead of shooting. The assertion at
            // the end makes sure that each way begins from the film's offer.
            Shared.CurrentMatchState.Value = MatchState.Restarting;
            match.Start("Tested");
            PlayedMatch.Match.LoseMatch();
            game.Play(0.5);
            Assert.Equal("OutOfTurnsAdState", StateMachine.Instance.FocusedState.Name);
        }
    }

    [Fact]
    public void OutOfLivesOnlyAFinishedFilmGivesALife()
    {
        using PlayedGame game = PlayedGame.OnMap();
        game.ExpectErrors("The free_life ad did not finish due to an error.");
        // Answered in advance, so that no question comes between the button and the film.
        Library.Get<BoolVariable>("AnsweredTargetedAdConsent").Value = true;
        LivesService lives = LivesService.Instance;
        lives.SubtractLives(lives.MaxLives, allowBellowZero: false, forceResetTimer: false);
        OpenLives();
        // The player does not qualify yet, so the button is there but cannot be pressed.
        Assert.False(PlayedGame.Find("FilmButton").GetComponent<Button>().Interactable);
        game.PressKey(Key.Escape);
        game.Play(0.5);

        QualifyForFilms(game);
        OpenLives();
        game.TakePicture("lives-film");
        Watch(game, "FilmButton", thenPress: "Fail");
        Watch(game, "FilmButton", thenPress: "Skip");
        Watch(game, "FilmButton");
        // The film is left with the back key this time. The wait after it is as long as the one
        // that brings a life below, so the 0 is not merely read too early.
        game.PressKey(Key.Escape);
        game.Play(6);
        Assert.Equal(0, lives.LivesAmount);

        Watch(game, "FilmButton");
        game.Play(6);
        Assert.Equal(1, lives.LivesAmount);
        Assert.Null(PlayedGame.Find("OutOfLivesPopup"));

        void OpenLives()
        {
            lives.OpenOutOfLivesPopup(TransactionsContextKeys.LEVEL_INFO_POPUP);
            // Waits for the popup and not for the button, which is meant to be disabled the first
            // time. While the button does not exist, the comparison with null gives false and the
            // game plays on.
            game.PlayUntil(static () => PlayedGame.Find("FilmButton")?.GetComponentInParent<Popup>().CanvasGroup.Interactable == true);
        }
    }

    [Fact]
    public void NoLifeIsPromisedWhileNoneIsMissing()
    {
        using PlayedGame game = PlayedGame.OnMap();
        QualifyForFilms(game);
        LivesService lives = LivesService.Instance;
        lives.SubtractLives(lives.MaxLives, allowBellowZero: false, forceResetTimer: false);
        game.Press("LivesPlate/Plus");
        game.PlayUntilUsable("LivesWalletPopup/ShareButton");
        Assert.True(PlayedGame.IsUsable("LivesWalletPopup/FilmButton"));
        game.Press("LivesWalletPopup/RefillButton");
        game.Frame();
        game.TakePicture("lives-full");
        // The refill has left no life missing, so neither a film nor a friend may promise one.
        Assert.False(PlayedGame.IsUsable("LivesWalletPopup/ShareButton") || PlayedGame.IsUsable("LivesWalletPopup/FilmButton"));

        lives.SubtractLife();
        lives.AddInfiniteLives(10); // they end, and the life is still missing then
        game.Frame();
        Assert.True(PlayedGame.IsUsable("LivesWalletPopup/ShareButton") && PlayedGame.IsUsable("LivesWalletPopup/FilmButton"));
    }

    [Fact]
    public void AFilmIsOnOfferOnlyWithinItsLimits()
    {
        using PlayedGame game = PlayedGame.OnMap(("configuration/Production/table_rewardedVideoAdPlacementsConfig.json", """
            [{ "key": "default", "enabled": true, "probability": 1, "adLimit": 2, "adLimitCooldown": 24, "minUnlockedLevel": 3, "minRetainDays": 2,
               "outOfTurnsTimeLimitSeconds": 10 }]
            """));
        RewardVideoAdPlacement placement = Library.Get<RewardVideoAdPlacement>("OutOfTurnsAdPlacement");
        QualifyForFilms(game);
        Player.Wallet.ExtraShots.Debit(Player.Wallet.ExtraShots.Value);
        // Two days are 48 hours: 47 are too few, and the one hour that the next line adds is just
        // enough.
        Assert.False(IsOffered(afterHours: 47));
        Assert.True(IsOffered(afterHours: 1));

        placement.OnAdFinished(ShowResult.Finished);
        // A skipped film does not count towards the limit of 2, so one is still on offer after it.
        placement.OnAdFinished(ShowResult.Skipped);
        Assert.True(IsOffered());
        placement.OnAdFinished(ShowResult.Finished);
        // The window of 24 hours opened at hour 47 and ends at hour 71. This check falls at 47 + 1
        // + 22.9 = 70.9 and the next at 71.1.
        Assert.False(IsOffered(afterHours: 22.9)); // the window opened with the first check, an hour before the first film
        Assert.True(IsOffered(afterHours: 0.2));

        Player.MaximumUnlockedLevel.Value = 2;
        Assert.False(IsOffered());
        Player.MaximumUnlockedLevel.Value = 3;
        Library.Get<StandIn>("Films").Condition = Condition.Offline;
        Assert.False(IsOffered());
        // Unlocking overrides the missing films, but not the rule below that an extra shot in hand
        // rules out the offer.
        AdsService.Instance.UnlockAds();
        Assert.True(IsOffered());
        Player.Wallet.ExtraShots.CreditRefund(1);
        Assert.False(IsOffered());
        Assert.True(DataAsset.Create<RewardVideoAdPlacementTest>("Test").IsMeetingAllRequirements());

        bool IsOffered(double afterHours = 0)
        {
            // Hours add up from call to call, since the clock is only ever moved forward. Without
            // an argument the check is made at the present moment.
            game.Host.Advance(afterHours * 3600);
            return placement.IsMeetingAllRequirements();
        }
    }

    private static void QualifyForFilms(PlayedGame game)
    {
        // Level 3 is the least that the limits test accepts. The wait is needed because time
        // becomes reliable only some frames after the start.
        Player.MaximumUnlockedLevel.Value = 3;
        game.PlayUntil(static () => TimeService.Instance.IsReliable);
    }

    /// <summary>Presses a button that starts a film, and waits until that plays.</summary>
    private static void Watch(PlayedGame game, string button, string thenPress = null)
    {
        game.Press(button);
        game.PlayUntilShown("AdsTestPopup");
        game.Play(0.2);
        if (thenPress != null) game.Press($"AdsTestPopup/{thenPress}");
    }
}
