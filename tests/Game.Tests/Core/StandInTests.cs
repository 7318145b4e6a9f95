using Engine.Objects;
using Game.Core;
using Game.Core.Clocks;
using Game.Core.Network;
using Services.NetworkTime;
using Services.StandIns;
using Xunit;

namespace Game.Tests.Core;

public class StandInTests
{
    [Theory]
    [InlineData("Country.code", "FI", true, "FI")]
    [InlineData("Country.condition", "failing", true, null)]
    [InlineData("Time.condition", "offline", false, "US")]
    [InlineData("Network.condition", "offline", false, null)]
    [InlineData("Address.country", PlayedGame.Nowhere, true, null)]
    public async Task TimeAndCountryAreAnsweredAsTheSettingsSay(string setting, string value, bool hasTime, string country)
    {
        using PlayedGame game = new(settings: new() { [setting] = value });
        // The request is only started here; the frames played below bring it and the time query to
        // their end, so the later await finds a finished task.
        Task<OperationResult<Ip2Country.CountryData>> asked = Ip2Country.GetCountryAsync(TimeSpan.FromSeconds(5));
        game.PlayUntil(() => asked.IsCompleted && !TimeService.Instance.IsAsking);
        Assert.Equal((hasTime, country), (TimeService.Instance.IsReliable, (await asked).Result?.Code));
    }

    [Fact]
    public void ANamedTimeServerIsAskedInPlaceOfTheStandIn()
    {
        using LocalTimeServer real = new(static () => new DateTime(2031, 2, 3, 0, 0, 0, DateTimeKind.Utc));
        using PlayedGame game = new(settings: new() { ["Address.time"] = $"127.0.0.1:{real.Port}" });
        game.PlayUntil(static () => TimeService.Instance.IsReliable);
        Assert.Equal(2031, TimeService.Instance.GetCurrentTime().UtcNow.Year);
    }

    [Fact]
    public void SlowStandInsDoNotHoldUpTheStart()
    {
        using PlayedGame game = new();
        // Set before PlayToMap, so a start that waited for one of these answers would be held up
        // for a minute.
        foreach (StandIn standIn in Loaded.All<StandIn>()) (standIn.Condition, standIn.SlowDelay) = (Condition.Slow, TimeSpan.FromMinutes(1));
        game.PlayToMap();
    }
}
