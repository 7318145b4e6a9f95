/*
 * Tests how work from other threads reaches the main thread, which here is the test's own. Queued
 * actions run when the test calls Frame, and a thread that waits for its action gets the result,
 * the fault or the cancellation.
 */
using Engine.Tests;
using Game.Core;
using Xunit;

namespace Game.Tests.Core;

public class MainThreadTests
{
    [Fact]
    public void WorkersActionsRunInTheirOrderInTheNextFrame()
    {
        using TestRun game = new();
        List<string> ran = [];
        Thread worker = new(() =>
        {
            EngineThreadDispatcher.Invoke(() =>
            {
                ran.Add("first");
                // With false the action is queued even on the main thread: it runs after "second"
                // but still in the same frame.
                EngineThreadDispatcher.Invoke(() => ran.Add("posted by the first"), false);
            }, true);
            EngineThreadDispatcher.Invoke(() => ran.Add("second"), true);
        });
        worker.Start();
        // Joining makes sure that both actions are queued before anything else is posted.
        worker.Join();
        EngineThreadDispatcher.Invoke(() => ran.Add("at once"), true);
        Assert.Equal(["at once"], ran);
        game.Frame();
        Assert.Equal(["at once", "first", "second", "posted by the first"], ran);
    }

    [Fact]
    public void WhoWaitsLearnsOfTheFaultAndOfTheEnd()
    {
        using TestRun game = new();
        Task failing = Task.Run(static () => EngineThreadDispatcher.InvokeAndWait(static () => throw new InvalidOperationException("no")));
        while (!failing.IsCompleted) game.Frame();
        Assert.IsType<InvalidOperationException>(failing.Exception.InnerException);

        Task late = new(static () => EngineThreadDispatcher.InvokeAndWait(static () => { }));
        Thread waiter = new(late.RunSynchronously);
        waiter.Start();
        // Closing must meet a thread that is already blocked, so the test first waits until it
        // sleeps.
        SpinWait.SpinUntil(() => waiter.ThreadState == ThreadState.WaitSleepJoin);
        game.Close();
        Assert.True(SpinWait.SpinUntil(() => late.IsFaulted, 5000));
        Assert.IsAssignableFrom<OperationCanceledException>(late.Exception.InnerException);
    }
}
