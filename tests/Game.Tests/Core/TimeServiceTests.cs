/*
 * Checks how the time service corrects the device's clock by a server's answer, and how cooldowns
 * and saved dates behave. A TestRun loads four assets from JSON text and has a host whose clock
 * the tests move by hand, while LocalTimeServer answers on the loopback address. Ask points the
 * service at a port and waits for the query to end. WaitFor alternates real sleeps with frames of
 * no length, so that the game's clock stands still meanwhile.
 */
using Engine.Objects;
using Engine.Running;
using Engine.Tests;
using Game.Core.Clocks;
using Game.Core.Network;
using Game.Persistence;
using Game.Variables;
using Services.NetworkTime;
using Xunit;

namespace Game.Tests.Core;

public sealed class TimeServiceTests : IDisposable
{
    private const string Services = """
        [
          { "type": "BootstrapSettings", "name": "BootstrapSettings", "services": ["@TimeService"] },
          { "type": "TimeService", "name": "TimeService" },
          { "type": "NetworkSettings", "name": "NetworkSettings" },
          { "type": "ServerCooldownVariable", "name": "ShareCooldown", "cooldownTime": { "minutes": 30 } }
        ]
        """;

    private readonly TestRun game = new(("assets/time.json", Services));
    private int changes;

    public TimeServiceTests() => TimeService.Instance.OnTimeInformationTypeChangedEvent += () => changes++;

    public void Dispose() => game.Dispose();

    [Fact]
    public void TheDevicesErrorIsMeasuredAndThenItsClockNoLongerMatters()
    {
        using LocalTimeServer server = new(utcNow: () => game.Host.UtcNow.AddSeconds(-90));
        Ask(server.Port);
        // The second answer confirms the first, so the change of information type is counted once.
        Ask(server.Port);
        Assert.Equal((1, ServerInformation.Online), (changes, Now.DateType));
        Assert.Equal(game.Host.UtcNow.AddSeconds(-90), Now.UtcNow, TimeSpan.FromMilliseconds(5));

        DateTime before = Now.UtcNow;
        // Puts the device's clock forward by a day; the service's time must advance by the one
        // second of the frame alone.
        game.Host.StartedAt += TimeSpan.FromDays(1);
        game.Frame(1);
        Assert.Equal(before.AddSeconds(1), Now.UtcNow, TimeSpan.FromMilliseconds(5));
    }

    [Fact]
    public void AForcedErrorOutlastsAnswers()
    {
        using LocalTimeServer server = new(utcNow: () => game.Host.UtcNow);
        // The discrepancy is how far the device is ahead of the right time, so -24 hours yields a
        // time one day later than the device's.
        TimeService.Instance.SetTimeDiscrepancy(TimeSpan.FromHours(-24), true);
        Ask(server.Port);
        Assert.Equal((game.Host.UtcNow.AddDays(1), true), (Now.UtcNow, TimeService.Instance.IsReliable));
    }

    [Fact]
    public void AnUnansweredQueryLeavesRoomForTheNext()
    {
        Ask(9);
        Assert.Equal((0, game.Host.UtcNow, ServerInformation.Local), (changes, Now.UtcNow, Now.DateType));
        using LocalTimeServer server = new(static () => DateTime.UtcNow);
        NetworkSettings.Instance.SetTimeServer(() => ("127.0.0.1", server.Port));
        // WaitFor's frames last no time, so it is the return from the pause that brings about a
        // new query.
        game.SetPaused(true);
        game.SetPaused(false);
        WaitFor(static () => TimeService.Instance.IsReliable);
        Ask(9);
        // Two changes: to reliable time after the pause, and back to Local when port 9 gives no
        // answer.
        Assert.Equal((2, game.Host.UtcNow, ServerInformation.Local), (changes, Now.UtcNow, Now.DateType));
    }

    [Fact]
    public void ANetworkThatComesLaterIsFoundWithoutBeingLookedFor()
    {
        Ask(9);
        using LocalTimeServer server = new(utcNow: () => game.Host.UtcNow);
        NetworkSettings.Instance.SetTimeServer(() => ("127.0.0.1", server.Port));
        game.Frame(5.1);
        WaitFor(static () => TimeService.Instance.IsReliable);
    }

    [Fact]
    public void AnAnswerThatWaitedForAMinimisedWindowIsAsOldAsItIs()
    {
        using LocalTimeServer server = new(utcNow: () => game.Host.UtcNow);
        Ask(server.Port);
        bool isRight = false;
        // Tries waits of 50, 150, 450, 1350 and 4050 real milliseconds. The answer has to arrive
        // during the sleep, when no frame picks it up, and before the clock jumps three days; its
        // age must then be added to it.
        for (int milliseconds = 50; !isRight && milliseconds < 5000; milliseconds *= 3) // nothing tells when the answer has come
        {
            TimeService.Instance.UpdateTimeFromServer();
            Thread.Sleep(milliseconds);
            game.Host.Advance(3 * 86400);
            WaitFor(static () => !TimeService.Instance.IsAsking);
            isRight = (Now.UtcNow - game.Host.UtcNow).Duration() < TimeSpan.FromSeconds(1);
        }
        Assert.True(isRight);
    }

    [Fact]
    public void ACooldownEndsOnlyByReliableTime()
    {
        ServerCooldownVariable cooldown = Loaded.First<ServerCooldownVariable>();
        Assert.True(cooldown.HasExpired());
        cooldown.Reset();
        game.Frame(31 * 60);
        // 31 minutes after the reset of a 30-minute cooldown the time left is -1, yet without
        // reliable time it does not count as expired.
        Assert.Equal((false, -1), (cooldown.HasExpired(), cooldown.TimeLeft().TotalMinutes));
        using LocalTimeServer server = new(utcNow: () => game.Host.UtcNow);
        Ask(server.Port);
        Assert.True(cooldown.HasExpired());

        cooldown.Reset();
        game.Host.StartedAt += TimeSpan.FromDays(1); // somebody puts the device's clock forward
        Assert.False(cooldown.HasExpired());
    }

    [Fact]
    public void ADateIsKeptToTheTick()
    {
        DateTimeVariable date = DataAsset.Create<DateTimeVariable>("LastVisit"), loaded = DataAsset.Create<DateTimeVariable>("LastVisit");
        loaded.Load("date ", null, PersistenceScope.Device, null);
        Assert.Null(loaded.Value);
        // Seven ticks are 700 nanoseconds, which a format kept to milliseconds would lose.
        date.Value = Clock.UtcNow.AddTicks(7);
        date.Save("date ", null, PersistenceScope.Device, null);
        loaded.Load("date ", null, PersistenceScope.Device, null);
        Assert.Equal(Clock.UtcNow.AddTicks(7), loaded.Value);
    }

    private static DateTimeInfo Now => TimeService.Instance.GetCurrentTime();

    private void Ask(int port)
    {
        // Lets a query already under way finish first, so that the wait at the end is for the one
        // sent to this port.
        WaitFor(static () => !TimeService.Instance.IsAsking);
        NetworkSettings.Instance.SetTimeServer(() => ("127.0.0.1", port));
        TimeService.Instance.UpdateTimeFromServer();
        WaitFor(static () => !TimeService.Instance.IsAsking);
    }

    private void WaitFor(Func<bool> condition)
    {
        for (int i = 0; i < 5000 && !condition(); i++)
        {
            Thread.Sleep(1);
            game.Frame(0);
        }
        Assert.True(condition());
    }
}
