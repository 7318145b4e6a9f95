/*
 * Checks when routines and awaited tasks go on, and how they end, by counting frames of a TestRun.
 * Local iterators write to a log as they pass each step, and the tests compare that log after a
 * known number of frames. Starting a routine runs it to its first yield before Start returns, and
 * the expected counts build on this.
 */
using System.Collections;
using Engine.Objects;
using Engine.Routines;
using Engine.Running;
using Xunit;

namespace Engine.Tests.Running;

public class Worker : Behaviour;

public class RoutineTests
{
    /// <summary>
    /// xUnit makes a new instance for each test case, so the log starts empty.
    /// </summary>
    private readonly List<string> log = [];

    [Fact]
    public void AParentGoesOnInTheFrameInWhichItsChildEnds()
    {
        using TestRun game = new();
        SharedRoutines.Start(Parent());
        // Both lines are there before any frame: Parent runs up to its yield, and starting Child
        // there runs Child up to its own.
        Assert.Equal(["start", "child start"], log);
        game.Frame();
        Assert.Equal(["start", "child start"], log);
        // The first frame takes Child past its first null, the second past the other; Parent must
        // then resume without a third.
        game.Frame();
        Assert.Equal(["start", "child start", "child end", "end"], log);

        IEnumerator Parent()
        {
            log.Add("start");
            yield return SharedRoutines.Start(Child());
            log.Add("end");
        }

        IEnumerator Child()
        {
            log.Add("child start");
            yield return null;
            yield return null;
            log.Add("child end");
        }
    }

    [Fact]
    public void WaitsFollowTheirOwnClocks()
    {
        using TestRun game = new();
        Time.Scale = 0.5f;
        SharedRoutines.Start(Wait(new WaitSeconds(1), "scaled"));
        SharedRoutines.Start(Wait(new WaitRealSeconds(1), "real"));
        SharedRoutines.Start(Wait(new WaitEndOfFrame(), "end of frame"));
        TaskCompletionSource work = new();
        SharedRoutines.Start(Wait(work.Task, "task"));
        work.SetResult();
        // This short frame also gives the loops below a margin: they end at 1.01 real seconds
        // (0.505 scaled) and 2.01 (1.005 scaled), so rounding cannot leave a wait just short.
        game.Frame(0.01);
        Assert.Equal(["task", "end of frame"], log);
        for (int i = 0; i < 10; i++) game.Frame(0.1);
        Assert.Equal("real", log[^1]);
        for (int i = 0; i < 10; i++) game.Frame(0.1);
        Assert.Equal("scaled", log[^1]);

        IEnumerator Wait(object what, string name)
        {
            yield return what;
            log.Add(name);
        }
    }

    [Fact]
    public void RoutinesEndWithTheirObjectAndMayStopThemselves()
    {
        using TestRun game = new();
        Worker worker = new SceneObject("Worker").AddComponent<Worker>();
        Routine counting = worker.StartRoutine(Count());
        game.Frames(2);
        worker.SceneObject.SetActive(false);
        game.Frames(2);
        // One tick at the start and one in each of two frames; the frames after deactivation add
        // none.
        Assert.Equal(3, log.Count);
        Assert.True(counting.IsDone);
        // Stopping a routine that is already done must do no harm.
        counting.Stop();

        Routine self = null;
        self = SharedRoutines.Start(StopMyself());
        game.Frames(3);
        Assert.Equal("last", log[^1]);

        IEnumerator Count()
        {
            while (true)
            {
                log.Add("tick");
                yield return null;
            }
        }

        IEnumerator StopMyself()
        {
            // Without this yield the body would reach Stop while Start has not yet returned and
            // self is still null.
            yield return null;
            // Stop does not break off the running step: "last" is still logged, and the routine
            // ends at the next yield.
            self.Stop();
            log.Add("last");
            yield return null;
            log.Add("never");
        }
    }

    [Theory]
    [InlineData("stopped")]
    [InlineData("stops itself")]
    [InlineData("fails")]
    public void WhatARoutineHasToDoAtLastIsDoneHoweverItEnds(string how)
    {
        using TestRun game = new();
        Routine routine = null;
        routine = new SceneObject("Worker").AddComponent<Worker>().StartRoutine(Outer());
        // Here Outer is suspended inside Inner's first yield; the other two cases end in the first
        // frame, from within Inner.
        if (how == "stopped") routine.Stop();
        game.Frames(2);
        // Comparing the whole list also shows that the finally block ran once, not twice.
        Assert.Equal(["at last"], log);

        IEnumerator Outer()
        {
            try
            {
                yield return Inner();
            }
            finally
            {
                log.Add("at last");
            }
        }

        IEnumerator Inner()
        {
            yield return null;
            if (how == "fails") throw new InvalidOperationException();
            routine.Stop();
            yield return null;
        }
    }

    [Fact]
    public void CodeThatPollsHoldsUpNoFrame()
    {
        using TestRun game = new();
        int polls = 0;
        _ = Poll();
        game.Frames(3);
        // One poll during the call itself and one in each of three frames. If a frame went on
        // until no continuation was left, the loop would run up to its limit of 100.
        Assert.Equal(4, polls);

        async Task Poll()
        {
            while (++polls < 100) await Task.Yield();
        }
    }

    [Fact]
    public async Task AwaitsResumeOnTheMainThread()
    {
        using TestRun game = new();
        int thread = Environment.CurrentManagedThreadId;
        Task<int> resumed = Resume();
        while (!resumed.IsCompleted) game.Frame();
        Assert.Equal(thread, await resumed);

        static async Task<int> Resume()
        {
            // Finishes on a pool thread, so the line after it is back on the test's thread only if
            // the continuation is run by game.Frame.
            await Task.Run(static () => { });
            return Environment.CurrentManagedThreadId;
        }
    }
}
