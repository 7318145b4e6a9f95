/*
 * Tests game time by driving frames of chosen length through a TestRun, without waiting in real
 * time. The tests share the master clock's behaviour: pauses, the multiplier and the longest step.
 * The class itself listens for time-outs and notes their ids in timedOut.
 */
using Engine.Running;
using Engine.Tests;
using Game.Core;
using Game.Core.Clocks;
using Xunit;

namespace Game.Tests.Core;

public sealed class GameClockTests : IDisposable, TimeOutListener
{
    private readonly TestRun game = new();
    private readonly List<string> timedOut = [];

    public void Dispose() => game.Dispose();
    void TimeOutListener.OnTimeOut(string timeoutId) => timedOut.Add(timeoutId);

    [Fact]
    public void TimeAwayFromTheGameDoesNotCount()
    {
        TimeSource clock = TimeManager.Instance.MasterSource;
        game.Frame();
        game.Frame(0.1);
        float before = clock.TotalTime;
        game.SetPaused(true);
        Assert.Equal((0f, 0f), (Time.Scale, TimeManager.DeltaTime));
        // Ten seconds pass while paused; only the 0.1 after the pause may be added.
        game.Frame(10);
        game.SetPaused(false);
        game.Frame(0.1);
        Assert.Equal((before + 0.1f, 1f), (clock.TotalTime, Time.Scale));
    }

    [Fact]
    public void PausesNestAndASlowFrameCountsOnlySoMuch()
    {
        TimeSource clock = TimeManager.Instance.MasterSource;
        game.Frame();
        clock.TimeMultiplier = 2;
        clock.Pause();
        clock.Pause();
        // Two pauses need two resumes; the first leaves the clock standing.
        clock.Resume();
        Assert.True(clock.IsPaused && Time.Scale == 0);
        clock.Resume();
        Assert.Equal(2, Time.Scale);
        float before = clock.TotalTime;
        game.Frame(5);
        // The five seconds are first cut to the longest step, then doubled by the multiplier.
        Assert.Equal(Time.MaximumStep * 2, clock.TotalTime - before, 4);
    }

    [Fact]
    public void ATimeOutStartedAgainEndsOnce()
    {
        TimeOut timeOut = new("shot");
        timeOut.SetComponent(TimeManager.Instance);
        timeOut.SetTimeOutListener(this);
        timeOut.SetTimeOutSeconds(1);
        game.Frame();
        timeOut.StartTimeOut();
        Run(0.8);
        // Starting again at 0.8 sets the count back, so 0.8 later the one second isn't over, but
        // after another 0.4 it is.
        timeOut.StartTimeOut();
        Run(0.8);
        Assert.Empty(timedOut);
        Run(0.4);
        Assert.Equal(["shot"], timedOut);
        timeOut.SetTimeOutSeconds(0);
        // With zero seconds it ends within this call; no frame follows.
        timeOut.StartTimeOut();
        Assert.Equal(["shot", "shot"], timedOut);
    }

    /// <summary>
    /// Rounding in the sum can add a frame, so callers stay well clear of the limit they test.
    /// </summary>
    private void Run(double seconds)
    {
        for (double passed = 0; passed < seconds; passed += 0.05) game.Frame(0.05);
    }
}
