using Engine.Content;
using Game.Economy.Lives;
using Services.NetworkTime;
using Services.StandIns;
using Xunit;

namespace Game.Tests.Core;

/// <summary>What a device's clock that is wrong for a while must not leave behind.</summary>
public sealed class WrongClockTests : IDisposable
{
    private readonly string progress = Directory.CreateTempSubdirectory("one-old-cue-clock-").FullName;

    public void Dispose() => Directory.Delete(progress, true);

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

        TimeStandIn server = Library.Get<TimeStandIn>("Time");
        (server.Condition, server.Ahead) = (Condition.Working, TimeSpan.FromDays(-30));
        later.Play(7);
        Assert.Matches("^01:(29|30)", LivesService.Instance.DisplayInfiniteLivesRemainingTime);
    }
}
