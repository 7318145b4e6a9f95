using Engine.Content;
using Engine.Objects;
using Engine.Running;
using Game.Accounts.Connectivity;
using Game.Core;
using Game.Variables;
using Services.NetworkTime;
using Xunit;

namespace Game.Tests.Accounts;

public sealed class ServerTimeTests
{
    [Fact]
    public void TheGameIsOnlineFromTheFirstAnswerUntilTheNetworkIsGoneAndNoClockCanBeSetAgainstIt()
    {
        using PlayedGame game = new(settings: new() { ["Network.condition"] = "offline", ["Backend.condition"] = "offline" }) { FramesPerSecond = 12 };
        BoolVariable isOnline = Library.Get<BoolVariable>("IsOnline");
        ServerlessDateTracker tracker = DataAsset.Create<ServerlessDateTracker>();
        tracker.RegisterSystem(Library.Get<ServerlessDateSystem>("DateSystem"));
        game.PlayToMap();
        tracker.TrackMoment(0);
        Assert.False(isOnline.Value || tracker.HasTimeStampData);

        Library.Get<TimeStandIn>("Time").Ahead = TimeSpan.FromDays(1);
        DeviceInfo.IsNetworkReachable = true;
        game.PlayUntil(() => isOnline.Value);
        game.Host.Advance(600);
        DateTime estimate = tracker.GetServerDateEstimate(includeLead: false);
        Assert.Equal(Clock.UtcNow.AddDays(1), estimate, TimeSpan.FromSeconds(30));
        // The shifts add up: +2 hours puts the device 2 ahead, then -5 leaves it 3 behind. The
        // estimate stays put in both cases, and the lead, counted only when asked for, is 2 and
        // then 0, never negative.
        foreach ((int hours, int lead) in new[] { (2, 2), (-5, 0) })
        {
            game.Host.StartedAt += TimeSpan.FromHours(hours);
            tracker.TrackMoment(0);
            Assert.Equal(estimate, tracker.GetServerDateEstimate());
            Assert.Equal(estimate.AddHours(lead), tracker.GetServerDateEstimate(includeLead: true), TimeSpan.FromMilliseconds(1));
        }

        DeviceInfo.IsNetworkReachable = false;
        game.Play(6.1);
        Assert.False(isOnline.Value);
    }
}
