using Engine.Content;
using Engine.Running;
using Game.Ads;
using Game.Core.Clocks;
using Game.Economy.Lives;
using Game.Levels;
using Game.Menus.Rating;
using Game.Progression.DailyBonus;
using Game.Promotions;
using Game.Promotions.Offers;
using Game.Tests.Promotions;
using Game.Variables;
using Services.NetworkTime;
using Services.StandIns;
using Xunit;

namespace Game.Tests.Core;

/// <summary>What a device's clock that is wrong for a while must not leave behind.</summary>
public sealed class WrongClockTests : IDisposable
{
    /// <summary>
    /// Belongs to a single test, since xUnit makes a new instance for each, and carries progress
    /// from one PlayedGame to the next.
    /// </summary>
    private readonly string progress = Directory.CreateTempSubdirectory("one-old-cue-clock-").FullName;

    public void Dispose() => Directory.Delete(progress, true);

    [Theory]
    [InlineData(365, true)]
    [InlineData(1, false)]
    public void ADateAheadKeepsNothingAway(int days, bool isLongAgo)
    {
        using PlayedGame game = PlayedGame.OnMap();
        game.PlayUntil(static () => TimeService.Instance.IsReliable);
        game.Host.Advance(301); // no rating is asked for before
        DateTime ahead = Clock.UtcNow.Date.AddDays(days + 0.5);
        foreach (string date in (string[])["LastDailyBonus", "FirstPlayedSession", "OutOfTurnsAdLimitReset", "FacebookShareCooldown"])
        {
            Library.Get<DateTimeVariable>(date).Value = ahead;
        }
        RatePopupSettings.Instance.OverrideLastShowDate(ahead);
        // No ads are left, so the placement is open only if the limit is reset in spite of its
        // date lying ahead.
        Library.Get<IntVariable>("OutOfTurnsAdsLeft").Value = 0;
        Library.Get<IntVariable>("MaximumUnlockedLevel").Value = 9;
        Library.Get<LevelResult>("LastLevelPlayedResult").Stars = 1;
        Assert.True(Library.Get<ServerCooldownVariable>("FacebookShareCooldown").HasExpired());
        Assert.True(Library.Get<RewardVideoAdPlacement>("OutOfTurnsAdPlacement").IsMeetingBaseRequirements());
        // A date one day ahead still holds back the bonus and the rating, while one a year ahead
        // counts as long past.
        Assert.Equal(isLongAgo, Library.Get<DailyBonusOperation>("DailyBonus").IsDailyBonusAvailable());
        Assert.Equal(isLongAgo, RatePopupSettings.Instance.ConditionsMet());
    }

    [Fact]
    public void EndlessLivesEndForGoodOnlyByAReliableTime()
    {
        using (PlayedGame game = new(progress))
        {
            game.PlayToMap();
            LivesService.Instance.AddInfiniteLives(60);
        }

        using PlayedGame later = new(progress, new() { ["Time.condition"] = "offline" });
        later.Host.StartedAt += TimeSpan.FromDays(30);
        later.PlayToMap();
        Assert.False(LivesService.Instance.HasInfiniteLivesModifier);
        LivesService.Instance.AddInfiniteLives(30);
        Assert.True(LivesService.Instance.HasInfiniteLivesModifier);

        // The server's -30 days undo the 30 by which the device was put forward, so time is back
        // near the first session. Its 60 minutes are running again and the 30 given here add to
        // them: about 01:30 in all.
        TimeStandIn server = Library.Get<TimeStandIn>("Time");
        (server.Condition, server.Ahead) = (Condition.Working, TimeSpan.FromDays(-30));
        later.Play(7);
        Assert.Matches("^01:(29|30)", LivesService.Instance.DisplayInfiniteLivesRemainingTime);
    }

    [Theory]
    [InlineData(2)]
    [InlineData(-2)]
    public void EndlessLivesLastAsLongAsGivenIfTheServerAnswersLater(int daysBehind)
    {
        using PlayedGame game = new(progress, new() { ["Time.condition"] = "offline" });
        game.PlayToMap();
        LivesService.Instance.AddInfiniteLives(60);
        TimeStandIn server = Library.Get<TimeStandIn>("Time");
        (server.Condition, server.Ahead) = (Condition.Working, TimeSpan.FromDays(daysBehind));
        game.PlayUntil(static () => TimeService.Instance.IsReliable);
        game.Play(1.1);
        // Of the 60 minutes just over a second has gone, whichever way the time jumped when the
        // server answered.
        Assert.Matches("^(59:|00:59)", LivesService.Instance.DisplayInfiniteLivesRemainingTime);
    }

    [Fact]
    public void OffersOutliveAClockThatIsAYearBehindAndThenAhead()
    {
        using (PlayedGame game = new(progress))
        {
            game.PlayToMap();
            PromoManager.Publish("ON_LEVEL_WON_5_EVENT");
        }

        using PlayedGame later = new(progress);
        TimeSpan year = TimeSpan.FromDays(365);
        Library.Get<TimeStandIn>("Time").Ahead = year;
        later.Host.StartedAt -= year;
        later.PlayToMap();
        later.Skip(year);
        Assert.Equal(OfferState.Active, PlayedOffers.Offer("FirstJourney").OfferState);
        // A year forward and a year back cancel out; the last skip then goes on to Saturday from
        // there.
        later.Skip(year);
        later.Skip(-year);
        later.Skip(PlayedOffers.UntilSaturday);
        Assert.Equal(OfferState.Active, PlayedOffers.Offer("WeekendBag").OfferState);
    }
}
