/*
 * Checks when the player is asked to rate the game and where the answer leads. One test goes the
 * whole way through a won level, the popup and the opened address; the other sets level, stars and
 * clock directly and reads MayAsk. The constructor brings a new game to the map for each test, as
 * xUnit creates the class anew each time, and Dispose ends it.
 */
using Engine.Content;
using Game.Levels;
using Game.Matches;
using Game.Menus.Rating;
using Game.States;
using Game.Tests.Map;
using Game.Variables;
using Xunit;

namespace Game.Tests.Menus;

public sealed class RatingTests : IDisposable
{
    private static readonly (string, string) noOffers = ("assets/offers/campaigns.json", """{ "type": "PackageFile", "name": "CampaignsInfo" }""");

    private readonly PlayedGame game = new PlayedGame(null, new() { ["Address.website"] = "https://games.test/" }, noOffers).StartAt(level: 10);

    public RatingTests() => game.PlayToMap();

    private static bool MayAsk => RatePopupService.Instance.CanShowRatePopup();

    [Fact]
    public void AfterAWinTheQuestionComesBeforeTheCelebrationAndLeadsToTheStore()
    {
        // The question is refused early in a session; 301 seconds are enough to pass that limit.
        game.Host.Advance(301);
        game.PlayUntilFree();
        game.PressLevel(10);
        game.PressWhenUsable("LevelInfoPopup/Main");
        game.PlayToTurn();
        GameplayService.Instance.CurrentMatch.WinMatch();
        game.PressWhenUsable("WinPopup/Main");
        game.Await("RatePopup");
        game.Play(5);
        Assert.Equal("RatePopupState", StateMachine.Instance.FocusedState.Name);
        game.TakePicture("rate");

        // The second press must do nothing: Assert.Single fails if the address was opened twice.
        game.Press("RatePopup/Main");
        game.Press("RatePopup/Main");
        Assert.Equal("https://games.test/rate", Assert.Single(game.Host.OpenedAddresses).AbsoluteUri);
        game.PlayUntilGone("RatePopup");
        game.PlayUntilFree();
        Assert.False(MayAsk);
    }

    [Fact]
    public void OnlyAPlayerWhoHasComeFarAndJustWonIsAskedAndOnlyThreeTimes()
    {
        IntVariable level = Library.Get<IntVariable>("MaximumUnlockedLevel");
        LevelResult result = Library.Get<LevelResult>("LastLevelPlayedResult");
        (level.Value, result.Stars) = (9, 1);
        Assert.False(MayAsk); // the session has only begun
        game.Host.Advance(301);
        // Level and stars must both suffice: level 8 fails even with 3 stars, level 9 fails with
        // none and passes with 1.
        foreach ((int reached, int stars, bool mayAsk) in new[] { (8, 3, false), (9, 0, false), (9, 1, true) })
        {
            (level.Value, result.Stars) = (reached, stars);
            Assert.Equal(mayAsk, MayAsk);
        }

        List<int> askedOn = [];
        // The clock moves on in the loop header, so a day also passes after continue. Days 1 and 3
        // are refused as too soon, days 5 to 8 because three times is the limit.
        for (int day = 0; day < 9; day++, game.Host.Advance(TimeSpan.FromDays(1).TotalSeconds))
        {
            if (!MayAsk) continue;
            RatePopupSettings.Instance.OnRatePopupShown();
            askedOn.Add(day);
        }
        Assert.Equal([0, 2, 4], askedOn);
    }

    public void Dispose() => game.Dispose();
}
