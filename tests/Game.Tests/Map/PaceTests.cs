/*
 * Checks how popups that nobody asked for are spread over the returns to the map. WinAndMeetPopups
 * wins a level, closes the popups that come up and returns their state names, so a test can
 * compare a run of returns with an expected list. The first test lets four popups compete over
 * seven returns, and the second has a box on the road come before a lesson.
 */
using Engine.Content;
using Game.Players.Sessions;
using Game.Promotions;
using Game.States;
using Game.Tests.Progression;
using Game.Tests.Promotions;
using Game.Variables;
using Xunit;

namespace Game.Tests.Map;

public sealed class PaceTests
{
    /// <summary>
    /// The state name is compared with the focused state to recognise a popup, and the path names
    /// the button that closes it. A popup missing here would not be recognised and would be left
    /// open.
    /// </summary>
    private static readonly (string State, string WayOut)[] unasked =
    [
        ("RatePopupState", "RatePopup/Later"),
        ("FacebookUpgradeState", "FacebookUpgradePopup/Close"),
        ("MainMenuPromoPopupState", "TwoPacksPopup/OfferExitButton"),
        ("FTUENotificationsState", "NotificationsLesson/Main"),
    ];

    [Fact]
    public void WhenAllWantTheSameReturnEachGetsOneOfItsOwnWithQuietOnesBetween()
    {
        using PlayedGame game = new(files:
        [
            ("assets/map/pace.json", """{ "type": "PopupPace", "name": "PopupPace", "quietVisits": 1 }"""),
            ("configuration/Production/table_midCityRewardLevels.json", "[]"), // a box on the road takes the place of the card
        ]);
        game.StartAt(13).PlayToMap();
        // The conditions for the popups are arranged before the first win, so that they compete
        // from the first return on.
        Library.Get<AppSessionOperation>("AppSession").IncrementSessionCount();
        Library.Get<BoolVariable>("IsNotificationsFTUEComplete").Value = false;
        game.Host.Advance(301);

        List<string> returns = [];
        for (int level = 13; level < 20; level++)
        {
            // A return does not always end with an open card, so the next match is then entered by
            // its level number.
            if (PlayedMap.IsCardOpen) game.PlayOnFromCard();
            else game.SitDownAt(level);
            PromoManager.Publish("ON_LEVEL_WON_16_EVENT");
            returns.Add(WinAndMeetPopups(game));
        }
        // The lesson asks last, but those before it come again and again.
        Assert.Equal(["RatePopupState", "", "FTUENotificationsState", "", "FacebookUpgradeState", "", "MainMenuPromoPopupState"], returns);
    }

    [Fact]
    public void ALessonDoesNotFollowABoxOnTheRoad()
    {
        using Traveller player = new([.. Enumerable.Repeat(1, 7)]);
        Library.Get<BoolVariable>("IsNotificationsFTUEComplete").Value = false;
        player.Win();
        player.OpenBox();
        player.Tap(2);
        player.Game.PlayUntilFree();
        Assert.Null(PlayedGame.Find("NotificationsLesson"));
        if (PlayedMap.IsCardOpen) player.Game.PlayOnFromCard();
        else player.Game.SitDownAt(9);
        Assert.Equal("FTUENotificationsState", WinAndMeetPopups(player.Game));
    }

    /// <summary>Closes whatever stands between a win and the next level's card, and tells what that was.</summary>
    private static string WinAndMeetPopups(PlayedGame game)
    {
        List<string> met = [];
        game.WinAndGoOn();
        game.PlayUntil(static () => StateIdentifiers.SagaMapState.IsOpen);
        // The loop goes on until no known popup is on top. Two on one return would be joined as
        // "A, B" and so fail the comparison.
        while (true)
        {
            game.PlayUntil(static () => PlayedGame.Find("InputBlocker") == null || Array.Exists(unasked, IsOnTop), 20);
            game.Play(0.6);
            if (!Array.Exists(unasked, IsOnTop)) return string.Join(", ", met);
            (string state, string wayOut) = Array.Find(unasked, IsOnTop);
            // A popup must wait until the celebration has closed.
            Assert.False(Library.Get<StateIdentifier>("CelebrationState").IsOpen);
            met.Add(state);
            game.PressWhenUsable(wayOut);
            game.Play(0.3);
        }

        static bool IsOnTop((string State, string) popup) => StateMachine.Instance.FocusedState?.Name == popup.State;
    }
}
